import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { untilDone } from '#/control/until_told';
import type { RoomOnLiveItemController } from '#/features/room/people/on_live_item';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CompanyDate, type DateRequest, pairOf } from './call_date';
import { confirmEvents } from './date_events';
import { companyRoomHostWhiteList } from './white_list';

const TOO_OLD = '版本过低，升级版本后才能使用去小屋约会功能哦';
/** In `featureFlag`: the user's app can go on a date. */
const CAN_GO = 2;
const canGo = ({ featureFlag }: LiveRoomOnLiveUser) => (featureFlag & CAN_GO) !== 0;

/** The host sends both guests on a date, or one of them asks the other. */
export class ConvertCompanyController extends CompanyDate {
  override readonly reactions: Reactions = {
    [Kind.requestToConvertRoomCompany]: toRoom((message) => this.handleRequestConvertToCompanyRoomMsgReceived(message)),
    [Kind.responseToConvertRoomCompany]: toRoom((message) =>
      this.handleResponseConvertToCompanyRoomMsgReceived(message),
    ),
  };
  protected override readonly requestInterval = DorvZTConfigManager.instance.convertRequestShowInterval;
  override readonly priceWords = '进房后消耗';

  // Who may.

  /** Whether people may go on a date from this host's room. */
  get isHostInWhiteList(): boolean {
    return companyRoomHostWhiteList.flagOf(this.roomInfo.creatorId).value;
  }

  override onEntered() {
    if (!this.kind.hasMatchmaker) return;
    const { creatorId, liveId = '' } = this.roomInfo;
    const redraw = () => {
      for (const seat of this.room.onLiveUsersController.onLiveItems) seat.update();
    };
    this.atClose(companyRoomHostWhiteList.flagOf(creatorId).listen(redraw));
    const ask = () => companyRoomHostWhiteList.queryHostInWhiteList(creatorId, liveId);
    this.after(AFTER_PICTURES, () => void untilDone(this, ask));
  }

  // Asking.

  /** `seat`: for a guest, that of the other one. `isOnSeat`: by the button on a seat, not in the tool box. */
  async onConvertCompanyRoomBtnTap(seat?: RoomOnLiveItemController, { isOnSeat = true } = {}) {
    if (this.isSoonAfterLast) return this.toastTooSoon();
    if (!this.kind.hasMatchmaker) return;
    const { isOwner } = this.room;
    const objection = isOwner ? this.#objectionOfHost() : this.#objectionOfGuest(seat?.onLiveUser);
    if (objection) return showToastWidget(objection);
    const pair = this.#pair;
    if (!pair) return;
    const title = isOwner ? '是否将两位嘉宾下麦并送进viva中？' : '是否确认去viva约会？';
    await this.confirmAndAsk(title, pair, confirmEvents[isOwner ? 'matchmaker' : 'guest'], isOnSeat ? 1 : 0);
  }

  #objectionOfHost(): string | undefined {
    const { woman, man } = this.#guests;
    if (!woman || !man) return '麦上必须同时有男女嘉宾才能使用去小屋约会功能哦';
    if (!canGo(woman) && !canGo(man)) return `男、女嘉宾的${TOO_OLD}`;
    if (!canGo(woman)) return `当前女嘉宾的${TOO_OLD}`;
    if (!canGo(man)) return `当前男嘉宾的${TOO_OLD}`;
  }

  #objectionOfGuest(other?: LiveRoomOnLiveUser): string | undefined {
    const me = Dadavav.instance.currentLogonUser;
    if (!other?.publisher)
      return `需要有连麦${me?.gender === Gender.female ? '男' : '女'}嘉宾时才能使用去小屋约会功能哦`;
    if (other.publisher.id === me?.id || canGo(other)) return;
    return `当前${other.publisher.gender === Gender.female ? '女' : '男'}嘉宾的${TOO_OLD}`;
  }

  get #guests() {
    const [, woman, man] = this.room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser);
    return { woman, man };
  }
  get #pair() {
    const { woman, man } = this.#guests;
    return pairOf(woman?.publisher, man?.publisher);
  }

  protected override sendRequest = () => this.room.sending.sendRequestToConvertToCompanyCtrlMsg();
  protected override sendAnswerCode = (code: number) => this.room.sending.sendResponseToConvertToCompanyCtrlMsg(code);

  // What comes from others.

  /** For the host and those on the mic. */
  handleRequestConvertToCompanyRoomMsgReceived({ sender }: RoomMessageCtrl) {
    const asker = this.room.checkUserOnLive(sender.id)?.publisher;
    const pair = this.#pair;
    const concernsMe = this.room.isOwner || !!this.room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id);
    if (asker && pair && concernsMe) this.open(asker, pair);
  }

  handleResponseConvertToCompanyRoomMsgReceived({ sender, extraMap }: RoomMessageCtrl) {
    const isYes = Number(extraMap?.action_type) === 1;
    this.receiveAnswer(sender.id, isYes ? 'agreed' : 'refused');
  }

  protected override isRenewedBy = (uid: number) => uid === this.roomInfo.creatorId;

  protected override sideOf({ sendUser }: DateRequest) {
    if (sendUser.id === this.roomInfo.creatorId) return 'matchmaker';
    return isMe(sendUser.id) ? 'asker' : 'invited';
  }
}
