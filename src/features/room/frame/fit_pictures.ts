import { PixelRatio } from 'react-native';
import { w } from '#/base/screen';
import type { Size } from '#/platform/stream/types';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';

/** Has the pictures of those on the mic drawn as large as their windows are. `windowOf`: in design units. */
export function fitPictures(
  { onLiveUsersController }: RoomController,
  windowOf: (seat: RoomOnLiveItemController) => Size,
) {
  for (const seat of onLiveUsersController.onLiveItems) {
    const { width, height } = windowOf(seat);
    seat.streamWindowSize = { width: toPixels(width), height: toPixels(height) };
  }
}

const toPixels = (units: number) => PixelRatio.getPixelSizeForLayoutSize(w(units));
