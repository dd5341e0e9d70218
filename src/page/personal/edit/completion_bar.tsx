import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';

/** How much of the profile is filled in. Each answer moves it, and says by how much. */
export function CompletionBar({ degree }: { degree: number }) {
  const before = useRef(degree);
  const [length] = useState(() => new Animated.Value(lengthOf(degree)));
  const [rise] = useState(() => new Animated.Value(1));
  const [gain, setGain] = useState(0);
  useEffect(() => {
    const more = degree - before.current;
    before.current = degree;
    glide(length, { to: lengthOf(degree), ms: 500 });
    if (more <= 0) return;
    setGain(more);
    rise.setValue(0);
    glide(rise, { to: 1, ms: 1800, easing: Easing.linear });
  }, [degree, length, rise]);

  const opacity = rise.interpolate({ inputRange: [0, 0.15, 0.25, 0.8, 1], outputRange: [0, 0, 1, 1, 0] });
  const translateY = rise.interpolate({ inputRange: [0, 0.15, 0.3, 1], outputRange: [w(8), w(8), 0, w(-2)] });
  const translateX = length.interpolate({ inputRange: [0, 100], outputRange: ['-100%', '0%'] });
  return (
    <View style={s.bar} role="progressbar" aria-valuenow={degree} aria-label="完善度">
      <Txt size={12} color={colors.muted}>
        {'完善度:'}
      </Txt>
      <Txt size={14} weight={700} color={colors.accent} style={s.degree}>
        {`${degree}%`}
      </Txt>
      <View style={s.room}>
        <View style={s.track}>
          <Animated.View style={{ transform: [{ translateX }] }}>
            <Gradient colors={gradients.accent} style={s.filled} />
          </Animated.View>
        </View>
        <Animated.View style={[s.gain, { left: `${lengthOf(degree) - 10}%`, opacity, transform: [{ translateY }] }]}>
          <Txt size={12} weight={700} color={colors.accent}>{`+${gain}%`}</Txt>
        </Animated.View>
      </View>
    </View>
  );
}

/** Whoever has just registered has 20 of 100, and sees a good beginning. */
const lengthOf = (degree: number) => (degree === 20 ? 25 : degree);

const s = sheet({
  bar: { flexDirection: 'row', alignItems: 'center', height: 40, paddingHorizontal: 16 },
  degree: { width: 46, marginLeft: 4, fontVariant: ['tabular-nums'] },
  room: { flex: 1 },
  gain: { position: 'absolute', top: -19, pointerEvents: 'none' },
  track: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.blush },
  filled: { height: 6, borderRadius: 3 },
});
