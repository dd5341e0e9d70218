import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { HostInfoHotPushAnimation } from '#/features/hot_push/host_info_hot_push_animation';
import { FeaturesAt, type RoomViewProps } from '#/features/room/feature_views';
import { HostPill } from '#/features/room/frame/host_pill';
import { OnlineUserWrapWidget } from '#/features/room/online_users';

/** Which room it is, who is there, and the ways out. */
export const Head = ({ room }: RoomViewProps) => (
  <View style={[s.head, { marginTop: screen.top }]}>
    <About room={room} />
    <OnlineUserWrapWidget room={room} />
    <FeaturesAt place="topBar" room={room} />
    <View style={s.gap} />
    <Tap aria-label="离开直播间" hitSlop={7} onPress={() => room.closing.handleUserCloseRoom()}>
      <Img src="images/play_room_close_get_more.png" width={30} height={30} style={s.clear} />
    </Tap>
  </View>
);

function About({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.hotPush);
  if (room.hotPush.isHotPushing) return <HostInfoHotPushAnimation room={room} />;
  const { creatorId, showRoomName, showRoomPic } = room.roomInfo;
  return (
    <HostPill room={room} title={showRoomName} about={creatorId} picture={showRoomPic} opensWhileAway>
      <FeaturesAt place="hostCard" room={room} />
    </HostPill>
  );
}

const s = sheet({
  head: { height: 42.5, paddingLeft: 4.5, paddingRight: 7, flexDirection: 'row', alignItems: 'center', gap: 6 },
  gap: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
