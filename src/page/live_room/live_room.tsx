import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Layers } from './layers';
import { type LiveRoomProps, LiveRoomState } from './live_room_state';
import { RoomCover } from './room_cover';
import { useRoomGestures } from './room_gestures';
import { ScrollLiveRoom } from './scroll_live_room';

/** Where the server wants it, whoever doesn't host the room can swipe on to others. */
export default function LiveRoomPage(props: LiveRoomProps) {
  const [isSwiped] = useState(() => DorvZTConfigManager.instance.liveRoomScrollTurn && props.roomUser.role !== 'host');
  return isSwiped ? <ScrollLiveRoom {...props} LiveRoom={LiveRoom} /> : <LiveRoom {...props} />;
}

/** A room for three: a matchmaker, a woman and a man on the mic, and everybody who watches them. */
function LiveRoom(props: LiveRoomProps) {
  const route = useRoute();
  const page = useModel(() => new LiveRoomState(props, route));
  const gestures = useRoomGestures(page);
  useBack(() => page.back());
  const failure = page.phase === 'failed' ? page.joinFailedMessage || '加入直播间失败' : undefined;
  const isCovered = failure || (props.showBgCoverFilter && page.phase !== 'entered');
  return (
    <View style={s.page} {...gestures}>
      <StatusBar barStyle="light-content" />
      {isCovered ? <RoomCover roomInfo={page.roomInfo} failure={failure} /> : <Layers page={page} />}
    </View>
  );
}

const s = StyleSheet.create({ page: { flex: 1, overflow: 'hidden', backgroundColor: '#2a1a4a' } });
