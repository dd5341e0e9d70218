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

/** The gift panel of a room while it is open: what is chosen, who gets it, and how it is sent. */
export class GiftWrapState extends GiftPanelState {
  /** What the user draws, while that tab is open. */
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
    this.#trackTab();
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
  get sendToUsers(): readonly UserInfo[] {
    return this.receivers.sendToUsers;
  }

  override selectTab(tab: Tab) {
    this.#show(tab);
    this.#trackTab();
    super.selectTab(tab);
  }

  /** Gives the gift at once. On the tab for drawings, only selects it. */
  override tapGift(gift: GiftModel) {
    this.choose(gift);
    if (this.tab !== Tab.scrawl) void this.sending.sendSelected();
  }

  /** A series of gifts ends with its tab: the same gift is free in the backpack, and costs diamonds on another tab. */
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

  #trackTab() {
    maidianApi.upload('gift_wall_show', 'visit', { type: NAMES[this.tab], room_type: this.room.roomInfo.roomType });
  }
}
