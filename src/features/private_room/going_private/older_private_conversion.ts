/*
 * The variant of the conversion in which everyone on the mic is asked, whoever sends the request.
 * It supplies the message kinds, wording, price and statistics, while the base class runs the
 * request itself. A tap checks payment, asks the user to confirm and then runs `asking`; an
 * incoming request passes through `reactions` to the base class, which calls `onInvited` if this
 * user has to answer.
 */
import { maidianApi } from '#/api/maidian';
import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { canPayPrivateMinute, freeMinutesOf } from '../private_price';
import { type Guests, PrivateConversion, type PrivateRequest } from './private_conversion';

/** The way of older apps: everybody on the mic has to agree. */
export class OlderPrivateConversion extends PrivateConversion {
  /**
   * Must stay above `reactions`: fields are initialised in order, and `reactionsWith` reads
   * `kinds` at once.
   */
  protected override readonly kinds = {
    ask: Kind.requestToConvertPrivate,
    answer: Kind.responseToConvertPrivate,
    cancel: Kind.cancelConvertPrivate,
    convert: Kind.convertToPrivate,
  };
  override readonly words = {
    title: '转专属房间申请',
    hostAsks: '是否同意转成专属房间',
    guestAsks: '申请转专属房间',
    hasRemark: false,
  };
  /**
   * Requests reach only users who are on the mic themselves; for viewers the message does nothing.
   */
  override readonly reactions = this.reactionsWith(
    (message) => this.room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id) && this.receiveRequest(message),
  );

  /** `isPrompted`: the app has proposed it. */
  async handleConvertPrivateBtnTap({ isPrompted = false } = {}) {
    // Taken before the first wait and tested after the question has loaded, so the confirmation
    // doesn't open over a page the user has since moved to.
    const isHere = here();
    if (!(await ShowProgressHud.during(canPayPrivateMinute(this.roomInfo.creatorId))) || this.closed) return;
    if (!isPrompted) maidianApi.upload('toolbox_private_click', 'click', { role: this.place.role });
    const title =
      (await ShowProgressHud.during(this.#question())) +
      this.room.sayLove.transPrivateRoomHeartTips({ isNeedEncircle: true });
    if (!isHere() || !(await showConfirmDialog({ title, confirmText: '确认' }))) return;
    if (isPrompted) maidianApi.upload('private_prompt_agree', 'click');
    await this.asking.run(undefined);
  }

  /**
   * Only a man who isn't the host is told a price, so only he waits for the server here.
   */
  async #question(): Promise<string> {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (this.room.isOwner)
      return `请确认是否将普通相亲房间转成专属相亲房间${this.isHostAlone ? '' : '，并邀请麦上男女嘉宾'}？`;
    if (!isMan) return '是否确认申请转专属房间？';
    return `是否确认申请转专属房间？${await this.#price('钻／分钟')}`;
  }

  /**
   * The popup is already open by now. The price comes later and `update` redraws it.
   */
  protected override onInvited() {
    maidianApi.upload('turn_private_show', 'visit', this.place);
    if (isMe(this.guests.man?.id)) void this.#tellPrice();
  }

  async #tellPrice() {
    this.price = await this.#price('钻/分钟');
    this.update();
  }

  /** Empty if the server doesn't answer. */
  async #price(unit: string): Promise<string> {
    const [free, prices] = await Promise.all([
      freeMinutesOf(this.roomInfo.creatorId),
      DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig(),
    ]);
    if (!free || !prices) return '';
    const { privateRoomJoinLiveCost: cost } = prices;
    // With a cost of 20 and the unit 钻/分钟, `none` gives 20钻/分钟; the other two ignore the cost.
    return { all: '免费上麦', first: '前1分钟免费', none: `${cost}${unit}` }[free];
  }

  /**
   * Nothing is held, so there is no `release` to go with it.
   */
  protected override async reserve() {
    return !this.request;
  }
  protected override onAsked() {
    maidianApi.upload('turn_private_sponsor', 'click', this.place);
  }

  /** 1 for a woman, 2 for a man, 3 for both. */
  protected override genderCodeOf(_request: PrivateRequest, { woman, man }: Guests) {
    // Gives 0 if neither is there.
    return (woman ? 1 : 0) + (man ? 2 : 0);
  }

  protected override get isHostAlone() {
    // When true, the host's request skips the message and the waiting, and the room is converted
    // at once.
    return this.room.onLiveUsersController.getOnLiveGuestCount() === 0;
  }

  /**
   * Seats without a publisher are dropped by the empty array.
   */
  protected override peopleFor = (_sender: UserInfo) =>
    this.room.onLiveUsersController.getOnLiveUsers().flatMap(({ publisher }) => publisher ?? []);
}
