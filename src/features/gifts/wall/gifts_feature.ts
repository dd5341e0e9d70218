import { emiter } from '#/base/events';
import { RoomFeature } from '#/features/room/room_feature';
import { userCharge } from '#/features/wallet/user_charge';
import { isMe } from '#/model/dadavav';
import {
  GiftWallOpenType as OpenType,
  type RoomGiftWallOpenPayload,
  RoomGiftWallGiftType as Tab,
} from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { RoomGiftWallController } from './room_gift_wall_controller';

declare module '#/base/events' {
  interface AppEvents {
    /** The gift panel of a room has been opened or closed. */
    gift_wall_turned: undefined;
  }
}

type Options = Pick<RoomGiftWallOpenPayload, 'songModel' | 'hiddenChangeUserBtn'>;

/**
 * Opens and closes the gift panel of a room. `GiftWrap` draws it, and `GiftWrapState` knows what is chosen there and who
 * gets it.
 */
export class RoomGifts extends RoomFeature {
  /** The gifts that the panel offers. */
  readonly wall = this.own(new RoomGiftWallController(this.room));
  /** Where the panel is open: on the room's page, or in a sheet over whatever page is on top. */
  openIn?: 'room' | 'sheet';
  /** How it was opened last. */
  giftWallOpenPayload?: RoomGiftWallOpenPayload;
  #cancelOpening = () => {};

  get isOpen(): boolean {
    return !!this.openIn;
  }
  get isGiftWallOpened(): boolean {
    return this.openIn === 'room';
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
    const isAllowed = canSendMySelf ? !!to : !isMe(to?.id);
    if (isAllowed && !this.isOpen) this.openGiftWall(to, options);
  }

  openGiftWall(to?: UserInfo, options: Options = {}) {
    this.#open('room', {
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
    this.#cancelOpening();
    const giftWallOpenType = selectGiftId > 0 ? OpenType.sendToHost : OpenType.sendToDefaultUser;
    const payload = { giftWallOpenType, sendGiftType: tab, selectGiftId };
    this.#cancelOpening = this.after(delay, () => this.#open('room', payload));
  }

  /** Opens the panel in a sheet, for web pages and messages. */
  openBackpack(payload: Partial<RoomGiftWallOpenPayload> = {}) {
    if (this.isOpen) return;
    const { sendToDefaultUser } = OpenType;
    this.#open('sheet', { sendGiftType: Tab.bag, giftWallOpenType: sendToDefaultUser, selectGiftId: 0, ...payload });
  }

  #open(place: 'room' | 'sheet', payload: RoomGiftWallOpenPayload) {
    this.#cancelOpening();
    if (this.wall.isIncomplete) void this.wall.loadGiftListData();
    this.giftWallOpenPayload = payload;
    this.#turn(place);
  }

  /** Closes the panel on the room's page. False if it wasn't open there. */
  hiddenGiftWallByTree(): boolean {
    this.#cancelOpening();
    const wasOpen = this.isGiftWallOpened;
    if (wasOpen) this.#turn();
    return wasOpen;
  }

  readonly onSheetClosed = () => {
    if (this.openIn === 'sheet') this.#turn();
  };

  #turn(place?: 'room' | 'sheet') {
    this.openIn = place;
    this.update();
    emiter.emit('gift_wall_turned');
  }
}
