import { type Gift, gifts, manyGifts } from './gifts';

/** What is on sale in rooms. */
export class GiftShop {
  /** Least number of gifts, to test long lists. */
  count = 0;
  /** Whether the gift box of rooms shows a reduced price. */
  hasOffer = false;
  /** In seconds: when the last new gift came. */
  renewed = Math.floor(Date.now() / 1000);

  list(isBirthday: boolean): readonly Gift[] {
    const all = isBirthday ? [...gifts.birthday, ...gifts.all] : gifts.all;
    return this.count > all.length ? [...all, ...manyGifts(this.count - all.length)] : all;
  }
}
