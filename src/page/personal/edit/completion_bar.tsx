import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';

/** How complete the profile is, in percent. */
export function CompletionBar({ degree }: { degree: number }) {
  const [length] = useState(() => new Animated.Value(lengthOf(degree)));
  useEffect(() => glide(length, { to: lengthOf(degree), ms: 500 }), [degree, length]);
  const translateX = length.interpolate({ inputRange: [0, 100], outputRange: ['-100%', '0%'] });
  return (
    <View style={s.bar} role="progressbar" aria-valuenow={degree} aria-label="完善度">
      <Txt size={12} color={colors.muted}>
        {'完善度:'}
      </Txt>
      <Txt size={14} weight={700} color={colors.accent} style={s.degree}>
        {`${degree}%`}
      </Txt>
      <View style={s.track}>
        <Animated.View style={{ transform: [{ translateX }] }}>
          <Gradient colors={gradients.accent} style={s.filled} />
        </Animated.View>
      </View>
    </View>
  );
}

/** A new profile has 20 percent, and gets a slightly longer bar. */
const lengthOf = (degree: number) => (degree === 20 ? 25 : degree);

const s = sheet({
  bar: { flexDirection: 'row', alignItems: 'center', height: 40, paddingHorizontal: 16 },
  degree: { width: 46, marginLeft: 4, fontVariant: ['tabular-nums'] },
  track: { flex: 1, height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.blush },
  filled: { height: 6, borderRadius: 3 },
});
