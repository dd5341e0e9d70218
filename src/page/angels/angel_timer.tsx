import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { AngelClock } from '#/features/angels/angel_clock';
import { showToastWidget } from '#/utils/toast/toast_util';

const BEAT = { duration: 600, useNativeDriver: nativeDriver };
const BEATS = 4;

/** The time left in the game. It pulses when the last minute begins. */
export function AngelTimer({ clock }: { clock: AngelClock }) {
  useRedraw(clock);
  const { isWarning, timeText } = clock;
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isWarning) return;
    const to = (toValue: number) => Animated.timing(scale, { toValue, ...BEAT });
    const beats = Animated.loop(Animated.sequence([to(1.15), to(1)]), { iterations: BEATS });
    beats.start();
    return () => beats.stop();
  }, [isWarning, scale]);
  return (
    <Tap guard role="button" hitSlop={4} onPress={() => showToastWidget('倒计时结束将强制结束本场游戏')}>
      <Animated.View style={[s.pill, isWarning && s.warning, { transform: [{ scale }] }]}>
        <Icon name="clock-fill" size={11} color={colors.white} />
        <View>
          <Txt size={10} color={colors.white} style={s.time}>
            {timeText}
          </Txt>
        </View>
      </Animated.View>
    </Tap>
  );
}

const s = sheet({
  pill: {
    width: 64,
    height: 16,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.shade,
  },
  warning: { backgroundColor: colors.accent },
  time: { fontVariant: ['tabular-nums'] },
});
