import { h, screen, w } from '#/base/screen';
import { DraggableFloat } from '#/components/draggable_float';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

/** In the head of the sheet, between its title and its buttons. */
const TOP = (screen.height - h(500)) / w(1) + 7;
const BESIDE_BUTTONS = 68;
const ABOVE_COMPOSER = 175;

/** Over a sheet in a room hangs what hangs over the conversations. */
export const SheetPendants = () => (
  <DraggableFloat
    horizontalInset={10}
    initialInset={BESIDE_BUTTONS}
    initialTop={TOP}
    bottomInset={ABOVE_COMPOSER}
    size={{ width: 40, height: 48 }}
  >
    <ActivityBtnSwiper pos={PendantsAt.messages} />
  </DraggableFloat>
);
