import { userAction } from '#/api/user_action';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { convertToBool } from '#/utils/common_util';
import { hasShowEvaluationTips } from '#/utils/prefs/live_room';

/** Whether a guest may rate the matchmaker of the room. */
export class RoomEvaluation extends RoomFeature {
  /** The user has rated this matchmaker already, or isn't allowed to. */
  hasSubmittedEvaluation = false;
  /** The hint beside the button shows. */
  showEvaluationTips = false;

  override onJoinLive() {
    if (this.room.role !== 'host') return this.handleQueryCanEvaluation();
  }

  async handleQueryCanEvaluation() {
    const answer = await userAction.doQueryCanEval(this.roomInfo.creatorId);
    const isFree = answer.read(({ can_eval = true }) => convertToBool(can_eval));
    if (isFree === undefined) return;
    this.hasSubmittedEvaluation = !isFree;
    if (isFree) this.showEvaluationTips = !hasShowEvaluationTips();
    this.room.update();
  }

  /** Matchmakers don't judge each other. */
  hasEvaluationAuthority(): boolean {
    return (
      this.kind.hasEvaluation &&
      this.room.role === 'guest' &&
      Dadavav.instance.currentLogonUser?.role === 0 &&
      !this.hasSubmittedEvaluation &&
      duvArurConfig.isShowMatchmakerEvaluation
    );
  }

  /** Arguments for the page after the room, which asks for a rating. Read them while the user is still on the mic. */
  get evaluationArgs() {
    if (!this.hasEvaluationAuthority()) return {};
    return { show_host_evaluation: true, onlive_time_in_seconds: this.room.publishing.getSelfJoinLiveDuration() };
  }

  handleChangeShowEvaluationTipsStatus() {
    this.showEvaluationTips = false;
    this.room.update();
  }

  handleChangeSubmitEvaluationStatus() {
    this.hasSubmittedEvaluation = true;
    this.room.update();
  }
}
