import { useState } from 'react';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomFrame } from '#/features/room/frame/room_frame';
import { layers } from './layers';
import { type LiveRoomProps, LiveRoomState } from './live_room_state';
import { ScrollLiveRoom } from './scroll_live_room';

/** Viewers can swipe on to other rooms, if the server's configuration allows it. */
export default function LiveRoomPage(props: LiveRoomProps) {
  const [isSwiped] = useState(() => DorvZTConfigManager.instance.liveRoomScrollTurn && props.roomUser.role !== 'host');
  return isSwiped ? <ScrollLiveRoom {...props} LiveRoom={LiveRoom} /> : <LiveRoom {...props} />;
}

/** A room for three on the mic: a matchmaker, a woman and a man. */
const LiveRoom = (props: LiveRoomProps) => (
  <RoomFrame begin={(route) => new LiveRoomState(props, route)} layers={layers} />
);
