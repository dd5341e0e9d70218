import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { FeaturesAt, type RoomViewProps } from '#/components/room/feature_views';
import { OnlineUserWrapWidget } from '#/components/room/online_users';
import { SeatWindow } from './seat_window';

/** The host, and beside him who is there, how he stands, and the way out. */
export function Head({ room }: RoomViewProps) {
  const [host] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={[s.head, { marginTop: screen.top + w(4) }]}>
      {host && <SeatWindow room={room} seat={host} />}
      <View style={s.about}>
        <View style={s.line}>
          <OnlineUserWrapWidget room={room} />
          <View style={s.gap} />
          <Tap aria-label="离开直播间" hitSlop={7} onPress={() => room.closing.handleUserCloseRoom()}>
            <Img src="images/close_room.png" width={30} height={30} style={s.clear} />
          </Tap>
        </View>
        <FeaturesAt place="underHost" room={room} />
        <View style={s.line}>
          <FeaturesAt place="topBar" room={room} />
          <FeaturesAt place="hostCard" room={room} />
        </View>
        <View style={s.line}>
          <FeaturesAt place="underAudience" room={room} />
        </View>
      </View>
    </View>
  );
}

const s = sheet({
  head: { height: 123, paddingLeft: 5, paddingRight: 7, flexDirection: 'row', gap: 10 },
  about: { flex: 1, gap: 7 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  gap: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
