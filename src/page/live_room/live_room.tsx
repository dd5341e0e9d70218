import { useState } from 'react';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomFrame } from '#/features/room/frame/room_frame';
import { layers } from './layers';
import { type LiveRoomProps, LiveRoomState } from './live_room_state';
import { ScrollLiveRoom } from './scroll_live_room';

/** Whoever doesn't host the room can swipe on to others, unless the server has told that it doesn't want that. */
export default function LiveRoomPage(props: LiveRoomProps) {
  const [isSwiped] = useState(
    () => DorvZTConfigManager.instance.liveRoomScrollTurn !== false && props.roomUser.role !== 'host',
  );
  return isSwiped ? <ScrollLiveRoom {...props} LiveRoom={LiveRoom} /> : <LiveRoom {...props} />;
}

/** A room for three: a matchmaker, a woman and a man on the mic, and everybody who watches them. */
const LiveRoom = (props: LiveRoomProps) => (
  <RoomFrame begin={(route) => new LiveRoomState(props, route)} layers={layers} />
);
