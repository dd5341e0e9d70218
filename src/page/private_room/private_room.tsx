import { RoomFrame } from '#/features/room/frame/room_frame';
import { videoLayers, voiceLayers } from './layers';
import { type PrivateRoomProps, PrivateRoomState } from './private_room_state';

/** A room for a host, a woman and a man who pays by the minute, without an audience. */
const PrivateRoom = (props: PrivateRoomProps) => (
  <RoomFrame
    begin={(route) => new PrivateRoomState(props, route)}
    layers={props.roomInfo.kind.hasPictures ? videoLayers : voiceLayers}
  />
);
export default PrivateRoom;
