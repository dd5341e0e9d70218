import { RoomFrame } from '#/features/room/frame/room_frame';
import { seenLayers, voiceLayers } from './layers';
import { type PrivateRoomProps, PrivateRoomState } from './private_room_state';

/** A host, a woman and a man who pays for being with them: nobody watches. */
const PrivateRoom = (props: PrivateRoomProps) => (
  <RoomFrame
    begin={(route) => new PrivateRoomState(props, route)}
    layers={props.roomInfo.kind.hasPictures ? seenLayers : voiceLayers}
  />
);
export default PrivateRoom;
