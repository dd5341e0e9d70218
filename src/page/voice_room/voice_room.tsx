import { RoomFrame } from '#/features/room/frame/room_frame';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { layers } from './layers';

/** A host and six guests who are heard but not seen. */
const VoiceRoom = (props: RoomPageProps) => (
  <RoomFrame begin={(route) => new RoomPageState(props, route)} layers={layers} />
);
export default VoiceRoom;
