import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';

/** What can be given somewhere. Lists are replaced, never changed. */
export abstract class GiftWall extends Controller {
  giftList: readonly GiftModel[] = [];
  vipGiftList: readonly GiftModel[] = [];
  nobleGiftList: readonly GiftModel[] = [];
  packGiftList: readonly GiftModel[] = [];
  scrawlGiftList: readonly GiftModel[] = [];
  /** 'failed' until a load brings gifts. */
  phase: 'loading' | 'loaded' | 'failed' = 'loading';
  #isPackUnclear = false;
  #load = 0;

  /** By what the server knows these gifts. None while that isn't settled yet. */
  abstract get giftWallType(): number | undefined;
  /** By what the server knows the place where the backpack is opened. */
  protected abstract readonly packScene: number;

  /** Gifts can be drawn by hand. */
  get canDraw(): boolean {
    return false;
  }

  listOf(tab: Tab): readonly GiftModel[] {
    return {
      [Tab.normal]: this.giftList,
      [Tab.bag]: this.packGiftList,
      [Tab.vip]: this.vipGiftList,
      [Tab.noble]: this.nobleGiftList,
      [Tab.scrawl]: this.scrawlGiftList,
    }[tab];
  }

  async loadGiftListData() {
    await Promise.all([this.loadOffer(), this.loadNobleGifts(), this.updatePackList()]);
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
    this.phase = gifts ? 'loaded' : 'failed';
    this.giftList = gifts?.data ?? [];
    this.vipGiftList = gifts?.vipGiftList ?? [];
    this.scrawlGiftList = gifts?.scrawlGiftList ?? [];
    this.update();
    return gifts;
  }

  protected async loadNobleGifts() {
    const gifts = await this.whileOpen(giftAction.getGiftNobleListV2());
    if (!gifts) return;
    this.nobleGiftList = gifts;
    this.update();
  }

  /** Something out of the backpack was left without an answer. */
  get isPackUnclear() {
    return this.#isPackUnclear;
  }
  set isPackUnclear(isUnclear: boolean) {
    change(this, () => {
      this.#isPackUnclear = isUnclear;
    });
  }

  /** False where the server doesn't tell. */
  async updatePackList(): Promise<boolean> {
    const gifts = await learn(this, giftAction.getPackList(this.packScene), (gifts) => {
      if (!gifts) return;
      this.packGiftList = gifts;
      this.#isPackUnclear = false;
    });
    this.update();
    return !!gifts;
  }

  /** Before something is given out of it. */
  async isPackKnown(): Promise<boolean> {
    return !this.isPackUnclear || this.updatePackList();
  }

  /** How many of it are in the backpack. Of one gift there may be some that end sooner. */
  heldOf({ id, giftExpire }: GiftModel): number {
    return this.packGiftList.find((held) => held.id === id && held.giftExpire === giftExpire)?.giftNum ?? 0;
  }

  takeFromPack(gift: GiftModel, count: number) {
    const giftNum = this.heldOf(gift) - count;
    change(this, () => {
      this.packGiftList = this.packGiftList.flatMap((held) => {
        if (held.id !== gift.id || held.giftExpire !== gift.giftExpire) return held;
        return giftNum > 0 ? held.copy({ giftNum }) : [];
      });
    });
    this.update();
  }
}
