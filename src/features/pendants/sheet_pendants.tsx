import { h, screen, w } from '#/base/screen';
import { DraggableFloat } from '#/components/draggable_float';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

/** Just above the sheet, which has what people came for up to its edges. */
const TOP = (screen.height - h(500)) / w(1) - 56;
const ABOVE_COMPOSER = 175;

/** Over a sheet in a room hangs what hangs over the conversations. */
export const SheetPendants = () => (
  <DraggableFloat horizontalInset={10} initialTop={TOP} bottomInset={ABOVE_COMPOSER} size={{ width: 40, height: 48 }}>
    <ActivityBtnSwiper pos={PendantsAt.messages} />
  </DraggableFloat>
);
