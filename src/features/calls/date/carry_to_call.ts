import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import type { RoomOnLiveItemController } from '#/features/room/people/on_live_item';
import type { Reactions } from '#/features/room/reactions';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ANSWERS, CompanyDate, type DateRequest, type Pair, pairOf } from './call_date';
import { confirmEvents } from './date_events';

/** In `featureFlag`: the user's app understands these invitations. */
const CAN_BE_TAKEN_ALONG = 4;

/** A user invites another one on the mic, who may be the host. */
export class CarryLiveUserToCompanyController extends CompanyDate {
  override readonly reactions: Reactions = {
    [Kind.requestToCarryToRoomCompany]: (message) =>
      message.needCurrentUserHandle && this.handleRequestCarryToCompanyRoomMsgReceived(message),
    [Kind.responseToCarryToRoomCompany]: (message) =>
      message.needCurrentUserHandle && this.handleResponseConvertToCompanyRoomMsgReceived(message),
  };
  protected override readonly requestInterval = DorvZTConfigManager.instance.carryToCompanyRoomRequestShowInterval;
  protected override readonly startWay = 'carry_to_company';
  override readonly priceWords = '进入小屋后消耗';

  async onCarryToCompanyRoomBtnTap(seat?: RoomOnLiveItemController) {
    const me = Dadavav.instance.currentLogonUser;
    const invited = seat?.onLiveUser?.publisher;
    if (!invited) return showToastWidget('麦上有人时才能使用去小屋约会功能哦');
    if (this.isSoonAfterLast) return this.toastTooSoon();
    const pair = pairOf(me, invited);
    if (!this.kind.hasMatchmaker || !pair) return;
    if (!((seat.onLiveUser?.featureFlag ?? 0) & CAN_BE_TAKEN_ALONG))
      return showToastWidget(`当前${this.#titleOf(invited)}的版本过低，需要对方升级版本后才能使用去小屋约会功能哦`);
    const { companyRoomCostPerMinute: price } = DorvZTConfigManager.instance;
    const costs = me?.gender === Gender.male ? `进入小屋后消耗${price}钻石/分钟` : '';
    await this.confirmAndAsk(`是否确认去viva约会？${costs}`, pair, confirmEvents.guest, 1);
  }

  #titleOf({ id, gender }: UserInfo): string {
    const isWoman = gender === Gender.female;
    if (id === this.roomInfo.creatorId) return isWoman ? '红娘' : '月老';
    return isWoman ? '女嘉宾' : '男嘉宾';
  }

  protected override sendRequest = (pair: Pair) =>
    this.room.sending.sendRequestToCarryToCompanyCtrlMsg(otherThan(Dadavav.instance.currentLogonUser?.id, pair));
  protected override sendAnswerCode = (code: number, { pair }: DateRequest) =>
    this.room.sending.sendResponseToCarryToCompanyCtrlMsg(code, otherThan(Dadavav.instance.currentLogonUser?.id, pair));

  // What comes from others.

  /** Friends in the audience can invite as well. A user who already has a request to answer is busy. */
  handleRequestCarryToCompanyRoomMsgReceived({ sender, extraMap }: RoomMessageCtrl) {
    const invited = this.room.checkUserOnLive(Number(extraMap?.carry_user_id))?.publisher;
    const pair = pairOf(sender, invited);
    if (!invited || !pair) return Logger.warning(`${sender.id} invites nobody for a date`);
    const isForMe = isMe(invited.id);
    // The popup covers the room, so the audience sees only invitations from the mic.
    if (!isForMe && !this.room.isOwner && !this.room.checkUserOnLive(sender.id)) return;
    const isBusy = this.isSoonAfterLast || !!this.room.convertCompanyController?.request;
    if (isForMe && isBusy)
      return void this.room.sending.sendResponseToCarryToCompanyCtrlMsg(ANSWERS.indexOf('busy'), sender);
    this.open(sender, pair);
  }

  /** 'busy' only concerns the inviter: others may see the request that keeps the sender busy, which goes on. */
  handleResponseConvertToCompanyRoomMsgReceived({ sender, extraMap }: RoomMessageCtrl) {
    const answer = ANSWERS[Number(extraMap?.action_type ?? 0)];
    if (!answer || (answer === 'busy' && !isMe(this.request?.sendUser.id))) return;
    this.receiveAnswer(sender.id, answer);
  }

  protected override isRenewedBy = () => true;

  protected override sideOf(request: DateRequest) {
    const uid = Dadavav.instance.currentLogonUser?.id ?? 0;
    if (uid === request.sendUser.id) return 'asker';
    return request.needs(uid) ? 'invited' : undefined;
  }
}

const otherThan = (uid: number | undefined, { man, woman }: Pair) => (man.id === uid ? woman : man);
