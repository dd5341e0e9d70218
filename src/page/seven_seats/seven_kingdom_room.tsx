import { RoomFrame } from '#/features/room/frame/room_frame';
import type { RoomPageProps } from '#/features/room/frame/room_page_state';
import { SevenSeatsState } from '#/features/room/seven_seats/seven_seats';
import { layers } from './layers';

/** A host and six guests on video, who talk or play. */
const SevenKingdomRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new SevenSeatsState(props, route)} layers={layers} />
);
export default SevenKingdomRoom;
