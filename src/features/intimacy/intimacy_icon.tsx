/*
 * Draws the small badge in a chat's head with level and score, and opens the list of levels when
 * pressed. It redraws with ChatIntimacy, which decides when a new level may appear, and animates
 * the change between two levels.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackIntimateIconClick } from '#/control/track/track_social';
import type { ChatViewProps } from '#/features/chat/feature_views';
import { badgeOf, ChatIntimacy, SWAP } from './chat_intimacy';
import { showIntimacyDrop } from './intimacy_drop';

/** How close the two of a chat are, in its head. Opens the list of levels. */
export function IntimacyIconWidget({ chat }: ChatViewProps) {
  const intimacy = chat.part(ChatIntimacy);
  useRedraw(intimacy);
  const isSwapping = !!intimacy?.isSwapping;
  const [size] = useState(() => new Animated.Value(1));
  // The old icon shrinks to 0 during SWAP, the same time after which ChatIntimacy puts in the new
  // level and clears `isSwapping`. The new icon then grows for another SWAP, so the change takes
  // about 2 seconds and the picture is replaced while it can't be seen.
  useEffect(
    () => glide(size, { to: isSwapping ? 0 : 1, ms: SWAP, easing: Easing.inOut(Easing.ease) }),
    [size, isSwapping],
  );
  // This return must stay below the hooks, which have to run in the same order on every render.
  if (!intimacy?.isPair || chat.about.kind === 'half' || isProfitHidden()) return null;

  const badge = badgeOf(intimacy.shown);
  // Without a badge the defaults stand: the locked icon, L1 and 0/8, in the muted colours.
  const { icon = 'images/intimacy_unlock_status_icon.png', level = 1, nextScore = 8 } = badge?.level ?? {};
  const score = badge?.score ?? 0;
  const open = () => {
    // Takes the focus from the message input, so the keyboard doesn't stay up with the sheet.
    chat.composer.input.current?.blur();
    void showIntimacyDrop(intimacy);
    trackIntimateIconClick();
  };
  return (
    <Tap guard="own" role="button" aria-label={`亲密值${score}，L${level}`} onPress={open} style={s.badge}>
      <Animated.View style={[s.heart, { transform: [{ scale: size }] }]}>
        <Img src={icon} width={21} height={21} style={s.clear} />
      </Animated.View>
      <Gradient colors={badge ? gradients.violet : gradients.off} style={s.pill}>
        <Animated.View style={{ opacity: size }}>
          <Txt size={10} weight={700} color={colors.white} style={s.level}>
            L{level}
          </Txt>
        </Animated.View>
      </Gradient>
      <View style={s.score}>
        <Txt size={10} lines={1} color={badge ? colors.violet : colors.faint} style={s.digits}>
          {score}
          <Txt color={colors.faint}>/{nextScore}</Txt>
        </Txt>
      </View>
    </Tap>
  );
}

/**
 * The pill is out of the flow, so it doesn't push the score down. The heart is 21 wide in a badge
 * of 56 and ends at 38.5, so a pill from 29 covers its lower right part. `transformOrigin` makes
 * the heart shrink towards its lower edge.
 */
const s = sheet({
  badge: { width: 56, height: 48, paddingTop: 5, alignItems: 'center' },
  heart: { transformOrigin: 'bottom' },
  clear: { backgroundColor: 'transparent' },
  pill: {
    position: 'absolute',
    left: 29,
    top: 17,
    height: 12,
    minWidth: 20,
    paddingHorizontal: 4,
    borderRadius: 6,
    borderWidth: 1,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  level: { lineHeight: 11 },
  score: { marginTop: 5 },
  digits: { lineHeight: 13, fontFamily: numerals },
});
