import { RoomFrame } from '#/components/room_page/room_frame';
import type { RoomPageProps } from '#/components/room_page/room_page_state';
import { SevenSeatsState } from '#/components/seven_seats/seven_seats';
import { layers } from './layers';

/** A host and six guests who all see and hear each other, before everybody who watches. */
const SevenKingdomRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new SevenSeatsState(props, route)} layers={layers} />
);
export default SevenKingdomRoom;
