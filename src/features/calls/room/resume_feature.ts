import type { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { imAction } from '#/api/im_action';
import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { int, isMap } from '#/base/record';
import { untilAnswered } from '#/control/until_told';
import { RoomFeature } from '#/features/room/room_feature';
import { CompanyActionOpType as Action, type LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { doCallAction } from '../call_action';

/**
 * Continues a lost call. One of the two calls again, and the app of the other one, who is still in the room, answers
 * without ringing. Both go on in the same room, and the call counts as new.
 */
export class CompanyResumeController extends RoomFeature {
  /** Runs one step at a time, since each replaces the user's stream. */
  readonly #steps = new StepQueue();
  /** The app has answered such a call and waits for its start. Only one start follows: each costs a first minute. */
  #isAnswered = false;

  /** Whether a message about a call comes from the other one in this room. */
  isPartner(uid: number): boolean {
    const partners = { host: this.room.call?.companyUser?.id, guest: this.roomInfo.creatorId, audience: undefined };
    return uid > 0 && uid === partners[this.room.role];
  }

  handleCompanyRoomActionCtrlMsgReceived(message: LiveCompanyRoomActionModel, sender: number) {
    const { actionType } = message;
    Logger.info(`${sender} in the company room: ${Action[actionType]}`);
    const isHost = this.room.role === 'host';
    if (actionType === Action.CompanyActionCall)
      return this.#steps.add(() => (isHost ? this.#takeBack(message, sender) : this.#answerAgain(message, sender)));
    if (actionType === Action.CompanyConversationStart && !isHost) return this.#steps.add(() => this.#follow(message));
  }

  // The woman has stayed in the room.

  async #takeBack({ companyRecordId }: LiveCompanyRoomActionModel, caller: number) {
    if (!(await this.#answer(companyRecordId, caller))) return;
    const answer = await this.#insist(() => companyAction.doStartCompanyCall(caller, 'IM', { companyRecordId }));
    if (!this.room.isRegistered) return;
    const room = answer?.read(({ room: json }) => (isMap(json) ? RoomInfo.fromJson(json) : undefined));
    if (answer?.errorCode !== 0) showToastWidget('男嘉宾重新加入视频通话失败，请结束当前通话后再重试呼叫对方');
    else if (room?.roomId !== this.roomInfo.roomId) showToastWidget('男嘉宾正在重新加入视频通话，请耐心等待一会儿～');
    else {
      showToastWidget('正在恢复与男嘉宾的视频通话，请耐心等待一会儿～');
      await this.#resume(room?.hostStreamId ?? '');
    }
  }

  // The man has stayed in the room.

  async #answerAgain({ companyRecordId }: LiveCompanyRoomActionModel, caller: number) {
    const check = await this.#insist(() => imAction.getUserCanGoCompanyRoomStatus(caller, 1));
    const objection = check?.read(({ checkres }) => int(-1).read(checkres));
    if (objection !== 0) return Logger.info(`the call can't be taken again: ${check?.errorCode}, ${objection}`);
    if (await this.#answer(companyRecordId, caller)) showToastWidget('女嘉宾正在重新加入视频通话，请耐心等待一会儿～');
  }

  async #follow({ roomInfo, streamId }: LiveCompanyRoomActionModel) {
    if (!this.#isAnswered || !this.room.isRegistered || roomInfo?.roomId !== this.roomInfo.roomId) return;
    this.#isAnswered = false;
    showToastWidget('正在恢复与女嘉宾的视频通话，请耐心等待一会儿～');
    await this.#resume(streamId);
  }

  /** Repeats a request until the server answers: there is no button to try again. */
  #insist<R extends ApiResponse | null>(ask: () => Promise<R>): Promise<R | undefined> {
    return untilAnswered(this, ask, () => this.room.isRegistered);
  }

  async #answer(companyRecordId: string, caller: number): Promise<boolean> {
    if (!this.room.isRegistered) return false;
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    const owner = this.room.role === 'host' ? me : caller;
    const parties = { caller, owner, receiver: me, companyRecordId };
    let isInDoubt = false;
    const answer = await this.#insist(async () => {
      const told = await doCallAction('answer', parties);
      isInDoubt ||= told.isUnknown;
      return told;
    });
    if (!answer || !this.room.isRegistered) return false;
    // The server refuses an answer that it has got already. The next step shows whether the call is still open.
    this.#isAnswered = answer.errorCode === 0 || isInDoubt;
    if (!this.#isAnswered) showToastWidget(answer.errorMsg || '请求失败, 请稍后重试!');
    return this.#isAnswered;
  }

  async #resume(streamId: string) {
    const { call, giftRecord, publishing, record, recovery } = this.room;
    call?.restart();
    giftRecord?.reset();
    await record.handleRoomInfoUpdate();
    this.roomInfo.gameType ||= 'company';
    const { role } = this.room;
    if (!this.room.isRegistered || role === 'audience') return;
    const { withVideo, muted } = recovery.asBefore(this.room.onLiveUsersController.getSelfOnLiveUser());
    const isHost = role === 'host';
    publishing.stopSelfPublish({ isReturning: true });
    await publishing.startSelfPublish(streamId, isHost ? 0 : 1, role, isHost && withVideo, { muted });
  }
}
