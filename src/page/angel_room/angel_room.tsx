import { RoomFrame } from '#/components/room_page/room_frame';
import type { RoomPageProps } from '#/components/room_page/room_page_state';
import { SevenSeatsState } from '#/components/seven_seats/seven_seats';
import { layers } from './layers';

/** A host and six guests, who collect gifts in a game that makes the best of them angels. */
const AngelRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new SevenSeatsState(props, route)} layers={layers} />
);
export default AngelRoom;
