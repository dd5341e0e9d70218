import { PixelRatio } from 'react-native';
import { w } from '#/base/screen';
import { announce, takePart } from '#/components/room_page/join_room';
import { RoomFrame } from '#/components/room_page/room_frame';
import { type RoomPageProps, RoomPageState } from '#/components/room_page/room_page_state';
import { layers } from './layers';

/** A wish auction: somebody offers to be somebody else's friend for some days, and others bid for it with gifts. */
const PlayRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new PlayRoomState(props, route)} layers={layers} />
);
export default PlayRoom;

class PlayRoomState extends RoomPageState {
  override onInit() {
    for (const seat of this.room.onLiveUsersController.onLiveItems)
      seat.streamWindowSize = { width: toPixels(132), height: toPixels(122) };
    super.onInit();
  }

  /** Guests come to the mic with their seats in the auction, also those who were there before. */
  override takePart() {
    return this.room.role === 'host' ? takePart(this) : announce(this);
  }
}

const toPixels = (units: number) => PixelRatio.getPixelSizeForLayoutSize(w(units));
