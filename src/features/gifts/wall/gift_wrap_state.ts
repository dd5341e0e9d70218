import { maidianApi } from '#/api/maidian';
import type { RoomController } from '#/features/room/room_controller';
import type { GiftModel } from '#/model/gift';
import {
  GiftWallOpenType as OpenType,
  type RoomGiftWallOpenPayload,
  RoomGiftWallGiftType as Tab,
} from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { SendScrawlGiftController } from './drawing';
import { GiftPanelState } from './gift_panel_state';
import { GiftReceivers } from './gift_receivers';
import { GiftSending } from './sending';

/** What the statistics call the tabs. */
const NAMES: Record<Tab, string> = {
  [Tab.normal]: 'common',
  [Tab.bag]: 'bag',
  [Tab.vip]: 'vip',
  [Tab.noble]: 'noble',
  [Tab.scrawl]: 'draw',
};

/** The gift panel of a room while it is open, and who gets the gifts. */
export class GiftWrapState extends GiftPanelState {
  /** What he draws, as long as the tab for it is open. */
  drawing?: SendScrawlGiftController;
  readonly receivers: GiftReceivers;
  /** Pays for the chosen gift, and tells the room. */
  readonly sending: GiftSending;

  constructor(
    readonly room: RoomController,
    readonly payload: RoomGiftWallOpenPayload,
    readonly close: () => void,
  ) {
    super();
    const { giftWallOpenType, selectGiftId, sendGiftType } = payload;
    this.tab = sendGiftType === Tab.scrawl && !this.wall.canDraw ? Tab.normal : sendGiftType;
    if (giftWallOpenType === OpenType.sendToHost && selectGiftId > 0) this.choose({ id: selectGiftId, giftExpire: 0 });
    this.receivers = this.own(new GiftReceivers(this));
    this.sending = this.own(new GiftSending(this));
  }

  override onInit() {
    this.#show(this.tab);
    this.#toldOfTab();
    this.listen('selectTreasureBox', () => {
      const box = this.wall.giftList.find(({ luckyGift }) => luckyGift === 1);
      if (!box) return;
      this.#show(Tab.normal);
      this.choose(box);
      this.jumps++;
      this.turnTo(Math.floor(this.gifts.indexOf(box) / this.pageSize));
    });
  }

  /** The gifts of the room. */
  get wall() {
    return this.room.gifts.wall;
  }
  /** Who gets it. */
  get sendToUsers(): readonly UserInfo[] {
    return this.receivers.sendToUsers;
  }
  /** Stands behind each price: all who are marked get one. */
  get times(): string {
    const { length } = this.sendToUsers;
    return length > 1 ? `×${length}` : '';
  }

  override selectTab(tab: Tab) {
    this.#show(tab);
    this.#toldOfTab();
    super.selectTab(tab);
  }

  /** All but drawings are given at once. */
  override tapGift(gift: GiftModel) {
    this.choose(gift);
    if (this.tab !== Tab.scrawl) void this.sending.sendSelected();
  }

  /** Neither a drawing nor a row of gifts outlives its tab: the same gift may cost nothing on one, and diamonds on another. */
  #show(tab: Tab) {
    if (tab !== this.tab) this.sending.endCombo();
    this.tab = tab;
    if (tab === Tab.scrawl) {
      this.drawing ??= this.own(new SendScrawlGiftController(() => this.gift));
    } else {
      this.drawing?.end();
      this.drawing = undefined;
    }
  }

  #toldOfTab() {
    maidianApi.upload('gift_wall_show', 'visit', { type: NAMES[this.tab], room_type: this.room.roomInfo.roomType });
  }
}
