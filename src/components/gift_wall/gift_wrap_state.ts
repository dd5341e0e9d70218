import { maidianApi } from '#/api/maidian';
import { NewGiftStatusManager } from '#/api/new_gifts';
import { Controller } from '#/base/controller';
import type { RoomController } from '#/control/room/room_controller';
import type { GiftModel } from '#/model/gift';
import {
  GiftWallOpenType as OpenType,
  type RoomGiftWallOpenPayload,
  RoomGiftWallGiftType as Tab,
} from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { SendScrawlGiftController } from './drawing';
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

type Choice = Pick<GiftModel, 'id' | 'giftExpire'>;
/** The backpack may hold one gift twice, with days of its own for each. */
const isSame = (a: Choice, b: Choice) => a.id === b.id && a.giftExpire === b.giftExpire;

/** The gift panel while it is open: its tab, the gift chosen on each, and who gets it. */
export class GiftWrapState extends Controller {
  tab: Tab;
  /** What he draws, as long as the tab for it is open. */
  drawing?: SendScrawlGiftController;
  readonly receivers: GiftReceivers;
  /** Pays for the chosen gift, and tells the room. */
  readonly sending: GiftSending;
  /** Rises when the grid has to go to another page by itself. */
  jumps = 0;
  readonly #chosen: Partial<Record<Tab, Choice>> = {};
  /** Those in sight, where the user has turned some. Before, it is the one with the chosen gift. */
  readonly #pages: Partial<Record<Tab, number>> = {};

  constructor(
    readonly room: RoomController,
    readonly payload: RoomGiftWallOpenPayload,
    readonly close: () => void,
  ) {
    super();
    const { giftWallOpenType, selectGiftId, sendGiftType } = payload;
    this.tab = sendGiftType === Tab.scrawl && !this.wall.canDraw ? Tab.normal : sendGiftType;
    if (giftWallOpenType === OpenType.sendToHost && selectGiftId > 0)
      this.#chosen[this.tab] = { id: selectGiftId, giftExpire: 0 };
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
  get gifts(): readonly GiftModel[] {
    return this.wall.listOf(this.tab);
  }
  /** The one chosen on the tab in sight: the first until he chooses. It stays chosen when the list comes anew. */
  get gift(): GiftModel | undefined {
    const chosen = this.#chosen[this.tab];
    const { gifts } = this;
    return (chosen && gifts.find((gift) => isSame(gift, chosen))) ?? gifts[0];
  }
  get pageSize(): number {
    return this.tab === Tab.scrawl ? 4 : 8;
  }
  get pageCount(): number {
    return Math.ceil(this.gifts.length / this.pageSize);
  }
  get page(): number {
    const { gift, gifts, pageSize, pageCount } = this;
    const ofChosen = gift ? Math.floor(gifts.indexOf(gift) / pageSize) : 0;
    return Math.min(this.#pages[this.tab] ?? ofChosen, Math.max(0, pageCount - 1));
  }
  /** Who gets it. */
  get sendToUsers(): readonly UserInfo[] {
    return this.receivers.sendToUsers;
  }

  selectTab(tab: Tab) {
    this.#show(tab);
    this.#toldOfTab();
    if (tab === Tab.bag) NewGiftStatusManager.clearBagNewGiftStatus();
    if (tab !== Tab.normal) NewGiftStatusManager.updateViewedTime(this.wall.giftWallType ?? 1);
    this.update();
  }

  turnTo(page: number) {
    this.#pages[this.tab] = page;
    this.update();
  }

  /** Only marks it. */
  choose(gift: GiftModel) {
    this.#chosen[this.tab] = { id: gift.id, giftExpire: gift.giftExpire };
    this.update();
  }

  /** A tap on a gift. All but drawings are given at once. */
  tapGift(gift: GiftModel) {
    this.choose(gift);
    if (this.tab !== Tab.scrawl) void this.sending.sendSelected();
  }

  /** A drawing doesn't outlive its tab. */
  #show(tab: Tab) {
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
