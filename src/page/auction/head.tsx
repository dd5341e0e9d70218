import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { HostInfoHotPushAnimation } from '#/features/hot_push/host_info_hot_push_animation';
import { FeaturesAt, type RoomViewProps } from '#/features/room/feature_views';
import { HostPill } from '#/features/room/frame/host_pill';
import { LeaveButton } from '#/features/room/frame/leave_button';
import { OnlineUserWrapWidget } from '#/features/room/online_users';

/** The room, the users in it, and the way out. */
export const Head = ({ room }: RoomViewProps) => (
  <View style={[s.head, { marginTop: screen.top }]}>
    <About room={room} />
    <OnlineUserWrapWidget room={room} />
    <FeaturesAt place="topBar" room={room} />
    <View style={s.gap} />
    <LeaveButton room={room} />
  </View>
);

function About({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.hotPush);
  if (room.hotPush.isHotPushing) return <HostInfoHotPushAnimation room={room} />;
  const { creatorId, showRoomName, showRoomPic } = room.roomInfo;
  return (
    <HostPill room={room} title={showRoomName} about={creatorId} picture={showRoomPic} maxWidth={200} opensWhileAway>
      <FeaturesAt place="hostCard" room={room} />
    </HostPill>
  );
}

const s = sheet({
  head: { height: 42.5, paddingLeft: 4.5, paddingRight: 7, flexDirection: 'row', alignItems: 'center', gap: 6 },
  gap: { flex: 1 },
});
