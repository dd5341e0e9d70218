import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { glide } from '#/base/motion';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';

const SIDE = 56;

interface ScollNumProps {
  /** Its whole part counts. */
  digit: number;
  /** How often all digits pass before it, and for how many milliseconds. */
  cycles: number;
  duration: number;
}

/** A digit on a reel, which rolls once and comes to rest on it. */
export function ScollNumWidget({ digit, cycles, duration }: ScollNumProps) {
  const last = cycles * 10 + Math.trunc(digit);
  const [turned] = useState(() => new Animated.Value(0));
  useEffect(() => {
    glide(turned, { to: 1, ms: duration, easing: Easing.inOut(Easing.ease) });
    return () => turned.stopAnimation();
  }, [turned, duration]);
  const translateY = turned.interpolate({ inputRange: [0, 1], outputRange: [0, -last * w(SIDE)] });
  return (
    <Gradient colors={gradients.accent} direction="down" style={s.tile}>
      <Animated.View aria-label={String(last % 10)} style={{ transform: [{ translateY }] }}>
        <Txt size={40} weight={700} color={colors.white} aria-hidden style={s.reel}>
          {Array.from({ length: last + 1 }, (_, i) => i % 10).join('\n')}
        </Txt>
      </Animated.View>
    </Gradient>
  );
}

const s = {
  ...sheet({ tile: { width: SIDE, height: SIDE, borderRadius: 8, overflow: 'hidden' } }),
  reel: { fontFamily: numerals, lineHeight: w(SIDE), textAlign: 'center' } as const,
};
