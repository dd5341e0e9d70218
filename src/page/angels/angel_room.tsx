import { RoomFrame } from '#/features/room/frame/room_frame';
import type { RoomPageProps } from '#/features/room/frame/room_page_state';
import { SevenSeatsState } from '#/features/room/seven_seats/seven_seats';
import { layers } from './layers';

/** A host and six guests. In a timed game the guests collect gifts to become angels. */
const AngelRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new SevenSeatsState(props, route)} layers={layers} />
);
export default AngelRoom;
