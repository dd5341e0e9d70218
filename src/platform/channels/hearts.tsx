import { useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';

/** The portraits of the sender and the receiver of a gift. */
type Couple = [from?: string | null, to?: string | null];

/** Milliseconds. */
const LENGTH = 3400;
/** The hearts, spread without an order that one could see. */
const RISING = Array.from({ length: 14 }, (_, i) => ({
  start: 0.2 + ((i * 37) % 100) / 250,
  left: ((i * 61) % 100) - 50,
  size: 18 + ((i * 23) % 26),
  color: [colors.accent, colors.accentSoft, colors.amber][i % 3],
}));

/** Two portraits meet, and hearts rise. */
export function Hearts({ couple, onEnd }: { couple: Couple; onEnd: () => void }) {
  const time = useRef(new Animated.Value(0)).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: plays once
  useEffect(() => {
    glide(time, { to: 1, ms: LENGTH, easing: Easing.linear }, onEnd);
    return () => time.stopAnimation();
  }, []);

  const along = (inputRange: number[], outputRange: number[]) =>
    time.interpolate({ inputRange, outputRange, extrapolate: 'clamp' });
  const opacity = along([0, 0.08, 0.88, 1], [0, 1, 1, 0]);
  const beat = along([0.2, 0.32, 0.4, 0.55, 0.65, 0.8], [0, 1.25, 1, 1.15, 1, 1.1]);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, s.page, { opacity }]}>
      {RISING.map(({ start, left, size, color }) => (
        <Animated.View
          key={left}
          style={[
            s.heart,
            {
              opacity: along([start, start + 0.05, start + 0.3, start + 0.4], [0, 1, 1, 0]),
              transform: [
                { translateX: along([start, start + 0.4], [0, w(left * 3)]) },
                { translateY: along([start, start + 0.4], [0, w(-260)]) },
              ],
            },
          ]}
        >
          <Icon name="heart-fill" size={size} color={color} />
        </Animated.View>
      ))}
      <View style={s.couple}>
        {couple.map((portrait, side) => (
          <Animated.View
            key={side === 0 ? 'from' : 'to'}
            style={{ transform: [{ translateX: along([0, 0.22], [w(side ? 180 : -180), 0]) }] }}
          >
            <Img
              src={portrait}
              placeholder="images/avatar_default.png"
              width={96}
              height={96}
              radius={48}
              style={s.portrait}
            />
          </Animated.View>
        ))}
        <Animated.View style={[s.heart, { transform: [{ scale: beat }] }]}>
          <Icon name="heart-fill" size={56} color={colors.accent} />
        </Animated.View>
      </View>
    </Animated.View>
  );
}

const s = sheet({
  page: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  couple: { flexDirection: 'row', gap: 12, alignItems: 'center', justifyContent: 'center' },
  portrait: { borderWidth: 3, borderColor: colors.white, boxShadow: shadows.float },
  heart: { position: 'absolute' },
});
