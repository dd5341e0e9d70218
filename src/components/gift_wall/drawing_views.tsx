import type { GiftWrapState } from './gift_wrap_state';

/** Where gifts are drawn by hand, over the room and above the panel's body. */
export function DrawingCanvas(_props: { panel: GiftWrapState }) {
  return null;
}

/** Shapes to begin with, on the upper edge of the body. */
export function TemplatePicker(_props: { panel: GiftWrapState }) {
  return null;
}
