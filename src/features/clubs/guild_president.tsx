/*
 * Draws the logged-in user's portrait, name and president badge, or nothing if nobody is logged
 * in. The pieces come in a fragment, so the parent has to lay them out in a row.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';

/** The user, who heads a guild of clubs. */
export function GuildPresident() {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return null;
  return (
    <>
      <Img src={me.portrait} width={34} height={34} radius={17} placeholder="images/avatar_default.png" />
      <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
        {me.nick}
      </Txt>
      <View style={s.badge}>
        <Txt size={10} color={colors.white}>
          会长
        </Txt>
      </View>
    </>
  );
}

/**
 * Only the name may shrink, so a long one is cut short and the badge keeps its width.
 */
const s = sheet({
  nick: { flexShrink: 1 },
  badge: {
    height: 16,
    paddingHorizontal: 6,
    borderRadius: 8,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
