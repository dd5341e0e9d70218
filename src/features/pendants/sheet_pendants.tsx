import { h, w } from '#/base/screen';
import { DraggableFloat } from '#/components/draggable_float';
import { hostPlatform } from '#/platform/host';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

const TOP = h(hostPlatform() === 'ios' ? 552 : 540) / w(1);
const ABOVE_COMPOSER = 175;

/** Over a sheet in a room hangs what hangs over the conversations. */
export const SheetPendants = () => (
  <DraggableFloat horizontalInset={10} initialTop={TOP} bottomInset={ABOVE_COMPOSER} size={{ width: 60, height: 70 }}>
    <ActivityBtnSwiper pos={PendantsAt.messages} />
  </DraggableFloat>
);
