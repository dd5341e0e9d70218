import { RoomFeature } from '#/control/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import {
  GiftWallOpenType as OpenType,
  type RoomGiftWallOpenPayload,
  RoomGiftWallGiftType as Tab,
} from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { RoomGiftWallController } from './room_gift_wall_controller';

type Options = Pick<RoomGiftWallOpenPayload, 'songModel' | 'hiddenChangeUserBtn'>;

/** The gifts of a room, and the panel where they are given. */
export class RoomGifts extends RoomFeature {
  readonly wall = this.own(new RoomGiftWallController(this.room));
  /** How the panel over the room was opened last. */
  giftWallOpenPayload?: RoomGiftWallOpenPayload;
  isGiftWallOpened = false;
  #stopWaiting = () => {};

  override onEntered() {
    void this.wall.loadGiftListData();
  }
  override onLeaving() {
    this.hiddenGiftWallByTree();
  }

  /** Opens the panel for somebody, or for whom the user chooses there. Nobody gives to himself by accident. */
  handleOpenGiftWallToSendGiftToUser(
    to?: UserInfo,
    { canSendMySelf = false, ...options }: Options & { canSendMySelf?: boolean } = {},
  ) {
    const me = Dadavav.instance.currentLogonUser;
    if (this.isGiftWallOpened || (canSendMySelf ? !to || !me : to && to.id === me?.id)) return;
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

  /** For those who come by a link that asks for it. Whoever opens the panel himself meanwhile isn't disturbed. */
  autoOpenGiftWrap(tab: number, delay: number) {
    if (this.isGiftWallOpened || !(tab in Tab)) return;
    this.#stopWaiting();
    const payload = { giftWallOpenType: OpenType.sendToDefaultUser, sendGiftType: tab, selectGiftId: 0 };
    this.#stopWaiting = this.after(delay, () => this.#open(payload));
  }

  #open(payload: RoomGiftWallOpenPayload) {
    this.#stopWaiting();
    this.giftWallOpenPayload = payload;
    this.isGiftWallOpened = true;
    this.update();
  }

  /** False where it wasn't open. */
  hiddenGiftWallByTree(): boolean {
    this.#stopWaiting();
    const wasOpen = this.isGiftWallOpened;
    this.isGiftWallOpened = false;
    if (wasOpen) this.update();
    return wasOpen;
  }
}
