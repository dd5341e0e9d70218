import { type Gift, gifts, manyGifts } from './gifts';

/** What is on sale in rooms. */
export class GiftShop {
  /** So many gifts, where somebody wants to see a long list. */
  count = 0;
  /** The gift box of rooms tells of a reduced price. */
  hasOffer = false;
  /** In seconds: when the last new gift came. */
  renewed = Math.floor(Date.now() / 1000);

  list(isBirthday: boolean): readonly Gift[] {
    const all = isBirthday ? [...gifts.birthday, ...gifts.all] : gifts.all;
    return this.count > all.length ? [...all, ...manyGifts(this.count - all.length)] : all;
  }
}
