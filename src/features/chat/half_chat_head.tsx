/*
 * Draws a bar with a user's avatar, name and distance above tags for sex, age and place, all read
 * from the `user` it is given.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { UserInfo } from '#/model/user';

export function HalfImScreenHeadWidget({ user }: { user: UserInfo }) {
  // Only the name may shrink, and it keeps to one line, so a long name is cut short and the
  // distance beside it stays whole.
  return (
    <View style={s.head}>
      <UserAvatar user={user} size={52} showOnliveText={false} />
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.name}>
            {user.nick}
          </Txt>
          <Txt size={12} color={colors.faint}>
            {user.distance}
          </Txt>
        </View>
        <View style={s.tags}>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          <AreaTagWidget text={user.location} height={16} />
        </View>
      </View>
    </View>
  );
}

/**
 * The fixed height of 80 leaves 14 above and below the avatar of 52. `zIndex` lifts the bar over
 * its siblings, which could otherwise cover its shadow.
 */
const s = sheet({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 80,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
    zIndex: 1,
  },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tags: { flexDirection: 'row' },
  name: { flexShrink: 1 },
});
