import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { change, learn } from '#/base/learn';
import { paidBefore } from '#/features/wallet/spend';
import type { GiftModel } from '#/model/gift';

/** One gift may be held twice, with days of its own for each. */
export type Held = Pick<GiftModel, 'id' | 'giftExpire'>;

/** What the user holds already. `scene`: by what the server knows the place where it is opened. */
export class Backpack {
  /** Replaced, never changed. */
  gifts: readonly GiftModel[] = [];
  /** 'failed' until the server has told once what it holds. */
  phase: 'loading' | 'loaded' | 'failed' = 'loading';
  /** Whether it may hold something else by now. */
  #isUnclear = true;
  /** By what was to be given: how many of it are left if it was, though the answer got lost. */
  readonly #doubts = new Map<string, { gift: GiftModel; left: number }>();

  constructor(
    readonly scene: number,
    readonly onChange: () => void,
  ) {}

  /** False where the server doesn't tell. */
  async load(): Promise<boolean> {
    const gifts = await learn(this, giftAction.getPackList(this.scene), (gifts) => {
      if (!gifts) return;
      this.gifts = gifts;
      this.phase = 'loaded';
      this.#isUnclear = false;
    });
    if (this.phase !== 'loaded') this.phase = 'failed';
    this.onChange();
    return !!gifts;
  }

  /** It is read again before anything is given out of it. */
  doubt() {
    change(this, () => {
      this.#isUnclear = true;
    });
  }

  /** To be asked before something is given out of it. */
  async isKnown(): Promise<boolean> {
    return !this.#isUnclear || this.load();
  }

  /** How many of it there are. Of one gift there may be some that end sooner. */
  heldOf(gift: GiftModel): number {
    return this.gifts.find((held) => isSame(held, gift))?.giftNum ?? 0;
  }

  /**
   * Gives so many of a gift with the request `send`. Where its answer is lost, the backpack tells whether they have left
   * it, now or before the next try. `what`: one text for one thing, as for `spend`.
   */
  async give(
    what: string,
    gift: GiftModel,
    count: number,
    send: () => Promise<ApiResponse>,
    isWhole: (answer: ApiResponse) => boolean = () => true,
  ): Promise<ApiResponse> {
    if (this.#doubts.has(what)) this.doubt(); // it may only have been late
    if (!(await this.isKnown())) return notKnown;
    if (this.#settle(what)) return paidBefore;
    this.#doubts.delete(what);

    const answer = await send();
    if (answer.errorCode === 0 && isWhole(answer)) {
      this.#take(gift, count);
      return answer;
    }
    if (answer.isUnknown) this.#doubts.set(what, { gift, left: this.heldOf(gift) - count });
    this.doubt();
    const reading = this.isKnown();
    if (!answer.isUnknown) return answer;
    return (await reading) && this.#settle(what) ? paidBefore : notKnown;
  }

  /** Whether it was given after all. */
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

export const isSame = (a: Held, b: Held) => a.id === b.id && a.giftExpire === b.giftExpire;
