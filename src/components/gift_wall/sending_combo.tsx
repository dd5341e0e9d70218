import type { GiftModel } from '#/model/gift';
import type { GiftWrapState } from './gift_wrap_state';

/** Lies over the chosen gift while a row of it can go on. */
export function ComboButton(_props: { panel: GiftWrapState; gift: GiftModel }) {
  return null;
}
