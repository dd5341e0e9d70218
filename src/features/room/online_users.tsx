import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showOnlineUsers } from './online_user_list';
import type { RoomController } from './room_controller';

/** The first faces of a room's audience, and how many there are. */
export function OnlineUserWrapWidget({ room }: { room: RoomController }) {
  useRedraw(room.onlineUsersController);
  const { onlineUsers: users } = room.onlineUsersController;
  if (!users.length) return null;
  const faces = users.slice(0, 3);
  return (
    <Tap role="button" aria-label={`在线用户${users.length}人`} onPress={() => showOnlineUsers(room)} style={s.strip}>
      <View style={[s.faces, scaled({ width: 15 + 15 * faces.length })]}>
        {faces
          .map((user, i) => (
            <View key={user.id} style={[s.face, scaled({ left: 15 * i })]}>
              <Img src={user.portrait} width={28} height={28} radius={14} placeholder="images/avatar_default.png" />
            </View>
          ))
          .reverse()}
      </View>
      <View style={s.count}>
        <Txt size={12} weight={500} color={colors.white}>
          {users.length}
        </Txt>
      </View>
    </Tap>
  );
}

const s = sheet({
  strip: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  faces: { height: 30 },
  face: { position: 'absolute', width: 30, height: 30, borderRadius: 15, borderWidth: 1, borderColor: colors.white },
  count: {
    minWidth: 26,
    height: 22,
    paddingHorizontal: 7,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
