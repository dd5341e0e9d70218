/*
 * Shows at the beginning of a match's chat both portraits, the match value, the shared traits and
 * a sentence to start with. The value comes from the match list in `MatchController`, the tags
 * from comparing both profiles. Value and opener are fixed when the card first appears, whereas
 * portraits and tags are worked out at each drawing.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { registry } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { MatchController } from './match_controller';
import { matchTags } from './match_tags';
import { getMatchContent } from './openers';
import { Portrait } from './portraits';

/** Opens the chat of a match: how well the two fit, and something to talk about. */
export function MatchInfoCard({ user }: { user: UserInfo }) {
  // May be undefined. Then the portrait gets an empty source and the line with the tags is left
  // out.
  const me = Dadavav.instance.currentLogonUser;
  // Read once, since an unlocked or ended match leaves the list and the badge would drop to 0%. A
  // card that is to show another user therefore needs a new `key`.
  const [matchValue] = useState(() => registry.find(MatchController)?.matchOf(user.id)?.matchValue ?? 0);
  const [opener] = useState(() => getMatchContent(user));
  return (
    <View style={s.card}>
      <View style={s.head}>
        <Img src="images/match_info_card_bg.png" style={s.ground} />
        <Portrait src={me?.portrait ?? ''} size={72} />
        <View style={s.other}>
          <Portrait src={matchAvatarUtil.getUserAvatar(user)} size={72} isVeiled />
        </View>
        <View style={s.badge}>
          <Txt size={14} weight={600} color={colors.gold}>
            {matchValue}%
          </Txt>
        </View>
      </View>
      <View style={s.words}>
        {me && <Line text={matchTags(user, me).join(',')} />}
        <Line text={opener} />
      </View>
    </View>
  );
}

/**
 * The -3 lines the heart up with the first line of text: its middle is at 10 - 3 = 7, that of the
 * icon at 6.5.
 */
const Line = ({ text }: { text: string }) => (
  <View style={s.line}>
    <Icon name="heart-fill" size={13} color={colors.accentSoft} />
    <Txt size={14} color={colors.muted} lines={3} style={s.text}>
      {text}
    </Txt>
  </View>
);

/**
 * The portraits overlap by 10, making the pair 134 wide. The badge has no `left` or `right`, so
 * the head's `justifyContent` centres it across them.
 */
const s = sheet({
  card: {
    marginHorizontal: 12,
    marginBottom: 16,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  head: { height: 122, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  other: { marginLeft: -10 },
  badge: {
    position: 'absolute',
    bottom: 10,
    height: 22,
    paddingHorizontal: 10,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
  words: { paddingHorizontal: 16, paddingVertical: 14, gap: 8 },
  line: { flexDirection: 'row', gap: 8 },
  text: { flex: 1, marginTop: -3, lineHeight: 20 },
});
