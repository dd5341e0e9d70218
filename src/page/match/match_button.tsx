/*
 * Draws the match page's main button in one of four states, read from the match controller:
 * searching, ready with the matches left, loading, or counting down. `MatchButton` picks the state
 * and wraps its content in a `Pill`, which handles the look, the tap and the beat. Only the ready
 * state passes an `onPress`, so only then can the pill be tapped. The search itself belongs to the
 * caller's act, whose progress `ActWords` is given to show.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { ActivityIndicator, Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { useNow } from '#/base/now';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { QvTypewriterAnimatedText } from '#/components/animation/typewriter_text';
import type { Act } from '#/control/act';
import { getCountDownText, type MatchController } from '#/features/match/match_controller';
import { Portrait } from '#/features/match/portraits';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { getMatchFunctionTips } from '#/utils/prefs/match';

interface MatchButtonProps {
  /**
   * Undefined until the page has its controller, which looks the same as loading.
   */
  matches?: MatchController;
  search: Act<[]>;
}

/** Starts a search, or counts down to the next day's matches. */
export function MatchButton({ matches, search }: MatchButtonProps) {
  useRedraw(matches);
  // The order of these checks matters. A running search wins over the number of matches left.
  // After that, 3 shows the search button, undefined shows the spinner, and 0 is neither truthy
  // nor undefined, so it falls through to the countdown.
  if (matches?.isMatching)
    return (
      <Pill>
        <QvTypewriterAnimatedText speed={350} pause={100} textStyle={s.searching} />
      </Pill>
    );
  if (matches?.times)
    return (
      <Pill onPress={() => void search.run()}>
        <Strangers />
        <ActWords act={search} style={s.words}>
          <Txt size={20} weight={600} color={colors.white}>
            随机匹配
          </Txt>
          <Txt size={12} color={colors.white}>
            剩余次数：{matches.times}次
          </Txt>
        </ActWords>
      </Pill>
    );
  if (matches?.times === undefined)
    return (
      <Pill isOff>
        <ActivityIndicator color={colors.accent} />
      </Pill>
    );
  return (
    <Pill isOff>
      <View style={s.words}>
        <Txt size={18} weight={600} color={colors.accent}>
          {matches.matchList.length ? '成功解锁后获取匹配机会' : '获取匹配机会'}
        </Txt>
        <CountDown />
      </View>
    </Pill>
  );
}

/** Two veiled faces that take turns. */
const Strangers = () => (
  <View style={s.strangers}>
    <Carousel vertical loop everyMs={5000}>
      {[matchAvatarUtil.femaleAvatar, matchAvatarUtil.maleAvatar].map((src) => (
        <Portrait key={src} src={src} size={40} isVeiled />
      ))}
    </Carousel>
  </View>
);

/**
 * A component of its own, so that the ticks of `useNow` redraw this line and not the whole button.
 * The tabular digits in its style keep the text from jittering.
 */
const CountDown = () => (
  <Txt size={12} color={colors.muted} style={s.time}>
    {getCountDownText(useNow())}
  </Txt>
);

/**
 * Ends at 1, the resting size, so the pill isn't left shrunk after the last beat.
 */
const BEATS = [0.9, 1, 0.9, 1, 0.9, 1];

/** Beats like a heart when it can first be tapped. */
function Pill({ onPress, isOff, children }: { onPress?: () => void; isOff?: boolean; children: ReactNode }) {
  // Outlives redraws, so new children don't disturb a running beat.
  const scale = useRef(new Animated.Value(1)).current;
  const isReady = !!onPress;
  useEffect(() => {
    // Runs when the pill becomes tappable, not at each redraw, and only if `getMatchFunctionTips`
    // allows it.
    if (!isReady || !getMatchFunctionTips()) return;
    // Six steps share 5000 ms, about 833 ms each.
    const beat = (toValue: number) =>
      Animated.timing(scale, { toValue, duration: 5000 / BEATS.length, useNativeDriver: nativeDriver });
    Animated.sequence(BEATS.map(beat)).start();
    // Setting an animated value also stops the animation that drives it, so the pill is back at
    // full size when it goes off.
    return () => scale.setValue(1);
  }, [isReady, scale]);
  return (
    <Animated.View style={[s.place, { transform: [{ scale }] }]}>
      <Tap guard sinks role="button" disabled={!onPress} onPress={onPress}>
        <Gradient colors={isOff ? gradients.dawn : gradients.accent} direction="down" style={[s.pill, !isOff && s.lit]}>
          {children}
        </Gradient>
      </Tap>
    </Animated.View>
  );
}

const s = sheet({
  place: { alignSelf: 'center' },
  pill: {
    width: 280,
    height: 66,
    borderRadius: 33,
    alignItems: 'center',
    justifyContent: 'center',
  },
  lit: { boxShadow: shadows.float },
  strangers: {
    position: 'absolute',
    left: 10,
    top: 10,
    width: 46,
    height: 46,
    borderRadius: 23,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  words: { flexDirection: 'column', alignItems: 'center', gap: 3 },
  searching: { fontSize: 18, fontWeight: 600, color: colors.white },
  time: { fontVariant: ['tabular-nums'] },
});
