import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { Backpack } from './backpack';

type Phase = 'loading' | 'loaded' | 'failed';

/** The gifts of a room's or chat's panel. Lists are replaced, never changed. A failed load leaves what is known. */
export abstract class GiftWall extends Controller {
  giftList: readonly GiftModel[] = [];
  vipGiftList: readonly GiftModel[] = [];
  nobleGiftList: readonly GiftModel[] = [];
  scrawlGiftList: readonly GiftModel[] = [];
  phase: Phase = 'loading';
  /** Gifts for nobles have a request of their own. */
  #noblePhase: Phase = 'loading';
  readonly pack: Backpack;

  /** `packScene`: the server's number of the place where the backpack is opened. */
  constructor(packScene: number) {
    super();
    this.pack = new Backpack(packScene, () => this.update());
  }

  /** The server's number of these gifts. Undefined while the kind of the room isn't settled. */
  abstract get giftWallType(): number | undefined;

  /** Gifts can be drawn by hand. */
  get canDraw(): boolean {
    return false;
  }

  listOf(tab: Tab): readonly GiftModel[] {
    return {
      [Tab.normal]: this.giftList,
      [Tab.bag]: this.pack.gifts,
      [Tab.vip]: this.vipGiftList,
      [Tab.noble]: this.nobleGiftList,
      [Tab.scrawl]: this.scrawlGiftList,
    }[tab];
  }
  phaseOf(tab: Tab): Phase {
    if (tab === Tab.bag) return this.pack.phase;
    return tab === Tab.noble ? this.#noblePhase : this.phase;
  }
  get isIncomplete(): boolean {
    return [Tab.normal, Tab.noble, Tab.bag].some((tab) => this.phaseOf(tab) === 'failed');
  }

  async loadGiftListData() {
    await Promise.all([this.loadOffer(), this.loadNobleGifts(), this.pack.load()]);
  }

  /** Loads what is on sale. `birthGift`: 1 where a birthday is celebrated. */
  async loadOffer(birthGift = 0) {
    const type = this.giftWallType;
    if (type === undefined) return;
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    const gifts = await this.whileOpen(giftAction.getGiftListV2(birthGift, type));
    if (gifts) {
      this.giftList = gifts.data;
      this.vipGiftList = gifts.vipGiftList;
      this.scrawlGiftList = gifts.scrawlGiftList;
      this.phase = 'loaded';
    } else if (this.phase === 'loading') this.phase = 'failed';
    this.update();
    return gifts;
  }

  protected async loadNobleGifts() {
    if (this.#noblePhase === 'failed') this.#noblePhase = 'loading';
    this.update();
    const gifts = await this.whileOpen(giftAction.getGiftNobleListV2());
    if (gifts) {
      this.nobleGiftList = gifts;
      this.#noblePhase = 'loaded';
    } else if (this.#noblePhase === 'loading') this.#noblePhase = 'failed';
    this.update();
  }
}
