import { useEffect, useMemo, useRef } from 'react';
import { Animated, Easing, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { glide, nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';

export type TriangleDirection = 'up' | 'down' | 'left' | 'right';

interface TipsProps {
  text: string;
  /** In milliseconds, until it fades. */
  displayTime: number;
  /** Called when it has faded. Its owner takes it away. */
  callback?: () => void;
  triangleDirection?: TriangleDirection | 'none';
  /** Of the triangle above or below, from the bubble's edge; otherwise it stands in the middle. */
  left?: number;
  right?: number;
  showAnimate?: boolean;
  /** Milliseconds for each way, down and up. */
  bobbing?: number;
  fontSize?: number;
  /** Violet for tips about the relation of two users. */
  tipsColor?: typeof colors.violet;
}

/** A bubble that points at what it explains, bobbing, until it fades away. */
export function TipsWithAnimationWidget(props: TipsProps) {
  const {
    text,
    displayTime,
    triangleDirection = 'down',
    showAnimate = true,
    fontSize = 14,
    tipsColor = colors.accent,
  } = props;
  const opacity = useMemo(() => new Animated.Value(1), []);
  const latest = useRef(props);
  latest.current = props;

  useEffect(() => {
    const fade = () => glide(opacity, { to: 0, ms: 700, easing: Easing.linear }, () => latest.current.callback?.());
    const timer = setTimeout(fade, displayTime);
    return () => {
      clearTimeout(timer);
      opacity.stopAnimation();
    };
  }, [displayTime, opacity]);

  return (
    <Animated.View style={{ opacity, transform: [{ translateY: useBobbing(showAnimate, props.bobbing) }] }}>
      <View style={[s.bubble, { backgroundColor: tipsColor }]}>
        <Txt size={fontSize} color={colors.white}>
          {text}
        </Txt>
      </View>
      {triangleDirection !== 'none' && <Triangle {...props} direction={triangleDirection} color={tipsColor} />}
    </Animated.View>
  );
}

/** Moves up and down by ten points while the view is visible. */
export function useBobbing(moves: boolean, duration = 300) {
  const offset = useMemo(() => new Animated.Value(0), []);
  const shown = useShown();
  useEffect(() => {
    if (!moves || !shown) return;
    const turn = { duration, easing: Easing.linear, isInteraction: false, useNativeDriver: nativeDriver };
    const step = (toValue: number) => Animated.timing(offset, { ...turn, toValue });
    const bobbing = Animated.loop(Animated.sequence([step(10), step(0)]));
    bobbing.start();
    return () => bobbing.stop();
  }, [moves, shown, offset, duration]);
  return offset;
}

interface TriangleProps extends Pick<TipsProps, 'left' | 'right'> {
  direction: TriangleDirection;
  color: string;
}

function Triangle({ direction, left, right, color }: TriangleProps) {
  const isBeside = direction === 'left' || direction === 'right';
  const place = left !== undefined ? { left: w(left) } : right !== undefined ? { right: w(right) } : s.middle;
  return (
    <View style={[s.triangle, isBeside ? s.beside : place, SIDES[direction]]}>
      <Svg width={w(12.5)} height={w(5)} viewBox="0 0 12.5 5">
        <Path d="M0 0H12.5L7.2 4.5Q6.25 5.3 5.3 4.5Z" fill={color} />
      </Svg>
    </View>
  );
}

const s = sheet({
  bubble: { paddingHorizontal: 12, paddingVertical: 7.5, borderRadius: 12 },
  triangle: { position: 'absolute' },
  middle: { left: 0, right: 0, alignItems: 'center' },
  beside: { top: 0, bottom: 0, justifyContent: 'center' },
});
/** Turned about its middle, and a little under the bubble, whose corners are round. */
const SIDES = sheet({
  down: { bottom: -4.5 },
  up: { top: -4.5, transform: [{ rotate: '180deg' }] },
  left: { left: -7.5, transform: [{ rotate: '90deg' }] },
  right: { right: -7.5, transform: [{ rotate: '-90deg' }] },
});
