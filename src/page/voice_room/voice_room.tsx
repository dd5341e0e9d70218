import { RoomFrame } from '#/features/room/frame/room_frame';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { layers } from './layers';

/** Seven people who hear each other, before everybody who listens. */
const VoiceRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new RoomPageState(props, route)} layers={layers} />
);
export default VoiceRoom;
