import { userAction } from '#/api/user_action';
import { duvArurConfig } from '#/control/config/duvarur_config';
import type { Json } from '#/model/record';
import { convertToBool } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';
import { hasShowEvaluationTips } from '#/utils/prefs/live_room';
import { RoomPublishing } from './publishing';

/** Whether a guest may say how the host was. */
export abstract class RoomEvaluation extends RoomPublishing {
  /** He has said it, or isn't to be asked. */
  hasSubmittedEvaluation = false;
  /** The hint at the button for it. */
  showEvaluationTips = false;

  override async startSelfPublish(...how: Parameters<RoomPublishing['startSelfPublish']>): Promise<boolean> {
    const isOnMic = await super.startSelfPublish(...how);
    if (isOnMic && this.role !== 'host') void this.handleQueryCanEvaluation();
    return isOnMic;
  }

  async handleQueryCanEvaluation() {
    const answer = await userAction.doQueryCanEval(this.roomInfo.creatorId);
    const canEvaluate = answer.read(({ can_eval = true }) => convertToBool(can_eval));
    if (canEvaluate === undefined) return;
    this.hasSubmittedEvaluation = !canEvaluate;
    if (canEvaluate) this.showEvaluationTips = !hasShowEvaluationTips();
    this.update();
  }

  /** Matchmakers don't judge each other. */
  hasEvaluationAuthority({ checkOnLive = true } = {}): boolean {
    return (
      ['LIVE', 'PRIVATE'].includes(this.roomInfo.roomType ?? '') &&
      (!checkOnLive || this.role === 'guest') &&
      Dadavav.instance.currentLogonUser?.role === 0 &&
      !this.hasSubmittedEvaluation &&
      duvArurConfig.isShowMatchmakerEvaluation
    );
  }

  /** For the page after the room. To be read while the user is still on the mic. */
  protected get evaluationArgs(): Json {
    if (!this.hasEvaluationAuthority()) return {};
    return { show_host_evaluation: true, onlive_time_in_seconds: this.getSelfJoinLiveDuration() };
  }

  handleChangeShowEvaluationTipsStatus() {
    this.showEvaluationTips = false;
    this.update();
  }

  handleChangeSubmitEvaluationStatus() {
    this.hasSubmittedEvaluation = true;
    this.update();
  }
}
