import { RoomFrame } from '#/features/room/frame/room_frame';
import { type ChatRoomProps, ChatRoomState } from './karaoke_room_state';
import { layers } from './layers';

/** People who talk about a topic, or sing for each other. */
const ChatRoom = (props: ChatRoomProps) => (
  <RoomFrame begin={(route) => new ChatRoomState(props, route)} layers={layers} />
);
export default ChatRoom;
