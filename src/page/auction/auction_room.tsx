import { fitPictures } from '#/features/room/frame/fit_pictures';
import { announce, takePart } from '#/features/room/frame/join_room';
import { RoomFrame } from '#/features/room/frame/room_frame';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { layers } from './layers';

/** A wish auction: somebody offers to be somebody else's friend for some days, and others bid for it with gifts. */
const PlayRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new PlayRoomState(props, route)} layers={layers} />
);
export default PlayRoom;

/** In design units. */
const WINDOW = { width: 132, height: 122 };

export class PlayRoomState extends RoomPageState {
  override onInit() {
    fitPictures(this.room, () => WINDOW);
    super.onInit();
  }

  /** Nobody is led elsewhere from a wish. */
  override get offersRooms(): boolean {
    return false;
  }

  /** Guests come to the mic with their seats in the auction, also those who were there before. */
  override takePart() {
    return this.room.role === 'host' ? takePart(this) : announce(this);
  }
}
