import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { change, learn } from '#/base/learn';
import { paidBefore } from '#/features/wallet/spend';
import type { GiftModel } from '#/model/gift';

/** Tells gifts apart: the backpack can hold the same one twice, with different expiry. */
export type GiftKey = Pick<GiftModel, 'id' | 'giftExpire'>;

/** The gifts that the user owns. `scene`: the server's number of the place where they are shown. */
export class Backpack {
  /** Replaced, never changed. */
  gifts: readonly GiftModel[] = [];
  /** Stays 'loaded' if a later request fails. */
  phase: 'loading' | 'loaded' | 'failed' = 'loading';
  /** It has to be loaded again before the next gift. */
  #isOutdated = true;
  /** Requests without an answer: how many of the gift are left if the server has done it. */
  readonly #doubts = new Map<string, { gift: GiftModel; left: number }>();

  constructor(
    readonly scene: number,
    readonly onChange: () => void,
  ) {}

  /** True if the server has answered. */
  async load(): Promise<boolean> {
    if (this.phase === 'failed') this.phase = 'loading';
    this.onChange();
    const gifts = await learn(this, giftAction.getPackList(this.scene), (answer) => {
      if (!answer) return;
      this.gifts = answer;
      this.phase = 'loaded';
      this.#isOutdated = false;
    });
    if (this.phase !== 'loaded') this.phase = 'failed';
    this.onChange();
    return !!gifts;
  }

  /** The backpack is loaded again before the next gift. */
  #expire() {
    change(this, () => {
      this.#isOutdated = true;
    });
  }

  /** Loads it if necessary. False if that fails. */
  async ensureLoaded(): Promise<boolean> {
    return !this.#isOutdated || this.load();
  }

  heldOf(gift: GiftModel): number {
    return this.gifts.find((held) => isSame(held, gift))?.giftNum ?? 0;
  }

  /**
   * Gives `count` of a gift with the request `send`. If the answer is lost, the backpack is loaded again to see whether the
   * gifts have left it, at once or before the next try. `what`: the same text for the same thing, as for `spend`.
   */
  async give(
    what: string,
    gift: GiftModel,
    count: number,
    send: () => Promise<ApiResponse>,
    isWhole: (answer: ApiResponse) => boolean = () => true,
  ): Promise<ApiResponse> {
    if (this.#doubts.has(what)) this.#expire();
    if (!(await this.ensureLoaded())) return notKnown;
    if (this.#settle(what)) return paidBefore;
    this.#doubts.delete(what);

    const answer = await send();
    if (answer.errorCode === 0 && isWhole(answer)) {
      this.#take(gift, count);
      return answer;
    }
    if (answer.isUnknown) this.#doubts.set(what, { gift, left: this.heldOf(gift) - count });
    this.#expire();
    const reading = this.ensureLoaded();
    if (!answer.isUnknown) return answer;
    return (await reading) && this.#settle(what) ? paidBefore : notKnown;
  }

  /** Whether an earlier request without an answer was done. */
  #settle(what: string): boolean {
    const doubt = this.#doubts.get(what);
    const isGiven = !!doubt && this.heldOf(doubt.gift) <= doubt.left;
    if (isGiven) this.#doubts.delete(what);
    return isGiven;
  }

  #take(gift: GiftModel, count: number) {
    const giftNum = this.heldOf(gift) - count;
    for (const doubt of this.#doubts.values()) if (isSame(doubt.gift, gift)) doubt.left -= count;
    change(this, () => {
      this.gifts = this.gifts.flatMap((held) => {
        if (!isSame(held, gift)) return held;
        return giftNum > 0 ? held.copy({ giftNum }) : [];
      });
    });
    this.onChange();
  }
}

const notKnown = new ApiResponse(-1, '网络异常，暂时无法确认是否已送出，请稍后再试');

export const isSame = (a: GiftKey, b: GiftKey) => a.id === b.id && a.giftExpire === b.giftExpire;
