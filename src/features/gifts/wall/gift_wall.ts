import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { Backpack } from './backpack';

type Phase = 'loading' | 'loaded' | 'failed';

/** What can be given somewhere. Lists are replaced, never changed. */
export abstract class GiftWall extends Controller {
  giftList: readonly GiftModel[] = [];
  vipGiftList: readonly GiftModel[] = [];
  nobleGiftList: readonly GiftModel[] = [];
  scrawlGiftList: readonly GiftModel[] = [];
  /** 'failed' until a load brings gifts. */
  phase: Phase = 'loading';
  /** Those for nobles are asked for on their own. */
  #noblePhase: Phase = 'loading';
  readonly pack: Backpack;
  #load = 0;
  /** The wall whose gifts are known. */
  #loadedType?: number;

  /** `packScene`: by what the server knows the place where the backpack is opened. */
  constructor(packScene: number) {
    super();
    this.pack = new Backpack(packScene, () => this.update());
  }

  /** By what the server knows these gifts. None while that isn't settled yet. */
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

  /** What is on sale. Of several loads, the latest counts. `birthGift`: the scene for which there are gifts. */
  async loadOffer(birthGift = 0) {
    const type = this.giftWallType;
    if (type === undefined) return;
    const load = ++this.#load;
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    const gifts = await this.whileOpen(giftAction.getGiftListV2(birthGift, type));
    if (this.closed || load !== this.#load) return;
    const isKnown = this.#loadedType === type; // what could only not be read anew stays
    this.phase = gifts || isKnown ? 'loaded' : 'failed';
    if (gifts || !isKnown) {
      this.giftList = gifts?.data ?? [];
      this.vipGiftList = gifts?.vipGiftList ?? [];
      this.scrawlGiftList = gifts?.scrawlGiftList ?? [];
      this.#loadedType = gifts && type;
    }
    this.update();
    return gifts;
  }

  protected async loadNobleGifts() {
    const gifts = await this.whileOpen(giftAction.getGiftNobleListV2());
    if (gifts) {
      this.nobleGiftList = gifts;
      this.#noblePhase = 'loaded';
    } else if (this.#noblePhase === 'loading') this.#noblePhase = 'failed';
    this.update();
  }
}
