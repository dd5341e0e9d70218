import { emiter } from '#/base/events';
import { RoomFeature } from '#/features/room/room_feature';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import {
  GiftWallOpenType as OpenType,
  type RoomGiftWallOpenPayload,
  RoomGiftWallGiftType as Tab,
} from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { RoomGiftWallController } from './room_gift_wall_controller';

declare module '#/base/events' {
  interface AppEvents {
    /** The gifts of a room have been opened or closed. */
    gift_wall_turned: undefined;
  }
}

type Options = Pick<RoomGiftWallOpenPayload, 'songModel' | 'hiddenChangeUserBtn'>;

/** The gifts of a room, and the panel that offers them. */
export class RoomGifts extends RoomFeature {
  readonly wall = this.own(new RoomGiftWallController(this.room));
  /** How the panel over the room was opened last. */
  giftWallOpenPayload?: RoomGiftWallOpenPayload;
  isGiftWallOpened = false;
  /** How the panel over any other page was opened. Set while it is open. */
  sheet?: RoomGiftWallOpenPayload;
  #stopWaiting = () => {};

  get isOpen(): boolean {
    return this.isGiftWallOpened || !!this.sheet;
  }

  override onEntered() {
    void this.wall.loadGiftListData();
    void userCharge.judgeUserFirstCharge();
  }
  override onLeaving() {
    userCharge.mayAutoShowOffer = true;
    this.hiddenGiftWallByTree();
  }

  /** Opens the panel for `to`, or without a fixed receiver. The user can be the receiver only with `canSendMySelf`. */
  handleOpenGiftWallToSendGiftToUser(
    to?: UserInfo,
    { canSendMySelf = false, ...options }: Options & { canSendMySelf?: boolean } = {},
  ) {
    const me = Dadavav.instance.currentLogonUser;
    if (this.isOpen || (canSendMySelf ? !to || !me : to && to.id === me?.id)) return;
    this.openGiftWall(to, options);
  }

  openGiftWall(to?: UserInfo, options: Options = {}) {
    this.#open({
      giftWallOpenType: to ? OpenType.sendToTargetUser : OpenType.sendToDefaultUser,
      sendGiftType: Tab.normal,
      openWithTargetUser: to,
      selectGiftId: -1,
      ...options,
    });
  }

  /** For links that open a room with its gift panel: `delay` milliseconds later, unless the panel was opened before. */
  autoOpenGiftWrap(tab: number, delay: number, selectGiftId = 0) {
    if (this.isOpen || !(tab in Tab)) return;
    this.#stopWaiting();
    const giftWallOpenType = selectGiftId > 0 ? OpenType.sendToHost : OpenType.sendToDefaultUser;
    const payload = { giftWallOpenType, sendGiftType: tab, selectGiftId };
    this.#stopWaiting = this.after(delay, () => this.#open(payload));
  }

  /** Opens the panel over the current page, for web pages and messages. */
  openBackpack(payload: Partial<RoomGiftWallOpenPayload> = {}) {
    if (this.isOpen) return;
    this.#prepare();
    const { sendToDefaultUser } = OpenType;
    this.sheet = { sendGiftType: Tab.bag, giftWallOpenType: sendToDefaultUser, selectGiftId: 0, ...payload };
    this.update();
  }
  closeBackpack() {
    this.sheet = undefined;
    this.update();
  }

  #open(payload: RoomGiftWallOpenPayload) {
    this.#prepare();
    this.giftWallOpenPayload = payload;
    this.#turn(true);
  }

  /** Loads the gifts again if that failed when the user entered the room. */
  #prepare() {
    this.#stopWaiting();
    if (this.wall.isIncomplete) void this.wall.loadGiftListData();
  }

  /** False if it wasn't open. */
  hiddenGiftWallByTree(): boolean {
    this.#stopWaiting();
    const wasOpen = this.isGiftWallOpened;
    if (wasOpen) this.#turn(false);
    return wasOpen;
  }

  #turn(isOpened: boolean) {
    this.isGiftWallOpened = isOpened;
    this.update();
    emiter.emit('gift_wall_turned');
  }
}
