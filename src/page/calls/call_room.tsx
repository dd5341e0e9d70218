import { RoomFrame } from '#/features/room/frame/room_frame';
import { type CompanyRoomProps, CompanyRoomState } from './call_room_state';
import { layers } from './layers';

/** A room for two, who see each other. */
const CompanyRoom = (props: CompanyRoomProps) => (
  <RoomFrame begin={(route) => new CompanyRoomState(props, route)} layers={layers} />
);
export default CompanyRoom;
