import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { HostInfoHotPushAnimation } from '#/features/hot_push/host_info_hot_push_animation';
import { FeaturesAt } from '../feature_views';
import { OnlineUserWrapWidget } from '../online_users';
import type { RoomController } from '../room_controller';
import { HostPill } from './host_pill';
import { LeaveButton } from './leave_button';

/** The head of a room: its host, its audience and the way out, with the features' tags below. */
export const TopBar = ({ room }: { room: RoomController }) => (
  <>
    <Bar room={room} />
    <View style={s.row}>
      <View>
        <FeaturesAt place="underHost" room={room} />
      </View>
      <FeaturesAt place="underAudience" room={room} />
    </View>
  </>
);

function Bar({ room }: { room: RoomController }) {
  return (
    <View style={s.bar}>
      <Host room={room} />
      {room.isOwner && !room.kind.isPrivate && <OnlineUserWrapWidget room={room} />}
      <FeaturesAt place="topBar" room={room} />
      <View style={s.gap} />
      <LeaveButton room={room} />
    </View>
  );
}

function Host({ room }: { room: RoomController }) {
  useRedraw(room.hotPush);
  return room.hotPush.isHotPushing ? <HostInfoHotPushAnimation room={room} /> : <HostCard room={room} />;
}

function HostCard({ room }: { room: RoomController }) {
  useRedraw(room);
  const { creator, creatorId } = room.roomInfo;
  return (
    <HostPill room={room} title={creator?.nick} about={creatorId} opensWhileAway={room.kind.way !== 'live'}>
      <FeaturesAt place="hostCard" room={room} />
    </HostPill>
  );
}

const s = {
  ...sheet({
    gap: { flex: 1 },
    /** Has its height before the tags are loaded, so that the seats don't move. */
    row: { height: 22.5, paddingHorizontal: 5, flexDirection: 'row', justifyContent: 'space-between' },
  }),
  bar: {
    height: w(35),
    marginTop: screen.top,
    marginBottom: w(7.5),
    paddingLeft: w(4.5),
    paddingRight: w(7),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  } as const,
};
