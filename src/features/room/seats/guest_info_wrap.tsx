import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import { getKnownAge, getProvinceWithUnit } from '#/utils/user_texts';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';
import { AddFriendBtn } from './seat_buttons';

interface GuestInfoProps {
  room: RoomController;
  seat: RoomOnLiveItemController;
  guest: LiveRoomOnLiveUser;
}

/** The guest's name, age and place at the lower edge of the window, and the buttons for the guest. */
export function GuestInfoWrap({ room, seat, guest: { publisher: user, muted } }: GuestInfoProps) {
  if (!user) return null;
  return (
    <View style={s.strip}>
      <Tap onPress={() => showUserModal(user, room.roomInfo)} style={s.pill}>
        <View style={s.face}>
          <Img src={user.portrait} width={28} height={28} radius={14} placeholder="images/avatar_default.png" />
          {muted && (
            <View role="img" aria-label="已闭麦" style={s.muted}>
              <Img src="images/live_room_muted.png" width={28} height={28} style={s.clear} />
            </View>
          )}
        </View>
        <View style={s.words}>
          <Txt size={12} weight={600} color={colors.white} lines={1} style={s.name}>
            {maxLength(user.nick, seat.selfPublish ? 8 : 5)}
          </Txt>
          <Txt size={10} color={colors.pale} lines={1} style={s.brief}>
            {briefOf(user)}
          </Txt>
        </View>
      </Tap>
      <AddFriendBtn room={room} seat={seat} />
    </View>
  );
}

/** Age and place: "28 | 江苏". Empty until the guest's record is loaded. */
const briefOf = (user: UserInfo) =>
  user.canUsedDirectly || user.location
    ? `${getKnownAge(user) ?? '保密'} | ${getProvinceWithUnit(user.location)}`
    : ' ';

const s = sheet({
  strip: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 5 },
  pill: {
    height: 30,
    paddingLeft: 1,
    paddingRight: 10,
    borderRadius: 15,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    backgroundColor: colors.shade,
  },
  face: { borderRadius: 16, overflow: 'hidden' },
  muted: { position: 'absolute', left: 0, top: 0, backgroundColor: colors.shade },
  clear: { backgroundColor: 'transparent' },
  words: { flexShrink: 1 },
  // Phones give Chinese lines more than the pill has.
  name: { lineHeight: 15 },
  brief: { lineHeight: 13 },
});
