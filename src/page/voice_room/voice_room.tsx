import { RoomFrame } from '#/components/room_page/room_frame';
import { type RoomPageProps, RoomPageState } from '#/components/room_page/room_page_state';
import { layers } from './layers';

/** Seven people who hear each other, before everybody who listens. */
const VoiceRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new RoomPageState(props, route)} layers={layers} />
);
export default VoiceRoom;
