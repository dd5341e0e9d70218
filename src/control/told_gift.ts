import { giftAction } from '#/api/gift_action';
import { shared } from '#/base/shared';
import { GiftModel } from '#/model/gift';
import { Recent } from '#/utils/recent';
import { sparing } from '#/utils/sparing';
import { within } from '#/utils/within';

/** More than there are. */
const KNOWN = 1000;
/** So many milliseconds at most a message waits for it. */
const PATIENCE = 2000;
/** Nobody taps as often. */
const MOST_AT_ONCE = 99_999;

const known = new Recent<number, GiftModel>(KNOWN);
const ask = sparing();

/** What the server has told of anyway needs no question. */
export function learnGifts(gifts: readonly GiftModel[] = []) {
  for (const gift of gifts) known.set(gift.id, gift);
}

/**
 * The gift of which somebody's message tells. Which one it is and how he gave it is his to say; its name, its price, its
 * pictures and its film come from the server. Where that doesn't tell, it is just a gift.
 */
export async function toldGift({ id, giftTag, giftContinue, luckyGift }: GiftModel): Promise<GiftModel> {
  const gift = known.get(id) ?? (await within(PATIENCE, load(id)));
  return (gift ?? new GiftModel({ id, name: '礼物', price: 0 })).copy({ giftTag, giftContinue, luckyGift });
}

/** How many of them. */
export const toldCount = (count: unknown): number =>
  typeof count === 'number' ? Math.min(Math.max(1, Math.trunc(count) || 1), MOST_AT_ONCE) : 1;

const load = shared(async (id: number) => {
  const [gift] = (await ask(() => giftAction.doGetGiftDetailList([id]))) ?? [];
  if (gift) known.set(id, gift);
  return gift;
});
