import { PixelRatio } from 'react-native';
import { w } from '#/base/screen';
import { RoomFrame } from '#/components/room_page/room_frame';
import { type RoomPageProps, RoomPageState } from '#/components/room_page/room_page_state';
import { layers } from './layers';
import { sizeOf } from './seat_window';

/** A host and six guests who all see and hear each other, before everybody who watches. */
const SevenKingdomRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new SevenKingdomRoomState(props, route)} layers={layers} />
);
export default SevenKingdomRoom;

class SevenKingdomRoomState extends RoomPageState {
  override onInit() {
    for (const seat of this.room.onLiveUsersController.onLiveItems) {
      const { width, height } = sizeOf(seat);
      seat.streamWindowSize = { width: toPixels(width), height: toPixels(height) };
    }
    super.onInit();
  }
}

const toPixels = (units: number) => PixelRatio.getPixelSizeForLayoutSize(w(units));
