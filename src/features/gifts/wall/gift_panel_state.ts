import { NewGiftStatusManager } from '#/api/new_gifts';
import { Controller } from '#/base/controller';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { type GiftKey, isSame } from './backpack';
import type { GiftWall } from './gift_wall';

/** What the gift panels of rooms and chats have in common: the tab, and the page and the chosen gift of each tab. */
export abstract class GiftPanelState extends Controller {
  tab = Tab.normal;
  /** With a new number the grid begins anew at `page`. */
  jumps = 0;
  #chosen: Partial<Record<Tab, GiftKey>> = {};
  /** The pages to which the user has turned. Without one, the page of the chosen gift is shown. */
  #pages: Partial<Record<Tab, number>> = {};

  abstract readonly wall: GiftWall;
  /** What a tap on a gift does. */
  abstract tapGift(gift: GiftModel): unknown;

  get gifts(): readonly GiftModel[] {
    return this.wall.listOf(this.tab);
  }
  /** The chosen gift of the tab, at first the first one. It stays chosen when the list is loaded again. */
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

  selectTab(tab: Tab) {
    this.tab = tab;
    if (tab === Tab.bag) NewGiftStatusManager.clearBagNewGiftStatus();
    if (tab !== Tab.normal) NewGiftStatusManager.updateViewedTime(this.wall.giftWallType ?? 1);
    this.wall.update(); // the gift box in the room's bar has the same dot
    this.update();
  }

  turnTo(page: number) {
    this.#pages[this.tab] = page;
    this.update();
  }

  choose({ id, giftExpire }: GiftKey) {
    this.#chosen[this.tab] = { id, giftExpire };
    this.update();
  }

  /** Forgets choices and pages. */
  protected startAt(tab: Tab) {
    this.tab = tab;
    this.#chosen = {};
    this.#pages = {};
    this.jumps++;
    this.update();
  }
}
