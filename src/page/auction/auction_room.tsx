import { fitPictures } from '#/features/room/frame/fit_pictures';
import { announce, takePart } from '#/features/room/frame/join_room';
import { RoomFrame } from '#/features/room/frame/room_frame';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { layers } from './layers';

/** A wish auction: a user offers a friendship for some days, and others bid for it with gifts. */
const PlayRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new PlayRoomState(props, route)} layers={layers} />
);
export default PlayRoom;

/** A window with a user's video, in design units. */
const WINDOW = { width: 132, height: 122 };

class PlayRoomState extends RoomPageState {
  override onInit() {
    fitPictures(this.room, () => WINDOW);
    super.onInit();
  }

  /** Guests come to the mic with their seats in the auction, also after a restart of the app. */
  override takePart() {
    return this.room.role === 'host' ? takePart(this) : announce(this);
  }
}
