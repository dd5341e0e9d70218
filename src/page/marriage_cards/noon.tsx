import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { serverTime } from '#/utils/time_util';

/** Counts down to noon, when new marriage cards come, and then has them loaded. */
export function BlindDateCountDownWidget() {
  const [now, setNow] = useState(serverTime); // a phone that is ahead would ask the server too early
  const noon = useRef(nextNoon(now));
  useEffect(() => {
    const timer = setInterval(() => {
      const time = serverTime();
      const isPast = time >= noon.current;
      noon.current = nextNoon(time);
      setNow(time);
      if (isPast) emiter.emit('refresh_blind_date_data', undefined);
    }, 1000);
    return () => clearInterval(timer);
  }, []);
  const left = Math.floor((noon.current - now) / 1000);
  const parts = [left / 3600, (left / 60) % 60, left % 60].map((part) => String(Math.floor(part)).padStart(2, '0'));
  return (
    <View aria-label={`还有${parts.join(':')}`} style={s.row}>
      {parts.map((part, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: hours, minutes, seconds
        <View key={i} style={s.part}>
          {i > 0 && (
            <Txt size={20} weight={600} color={colors.accent}>
              :
            </Txt>
          )}
          <View style={s.box}>
            <Txt size={20} weight={600} color={colors.accent} style={s.digits}>
              {part}
            </Txt>
          </View>
        </View>
      ))}
    </View>
  );
}

/** In the phone's time zone. At noon itself, that of the next day. */
export function nextNoon(time: number): number {
  const day = new Date(time);
  const noon = (days: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, 12).getTime();
  return time < noon(0) ? noon(0) : noon(1);
}

const s = sheet({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
  part: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  box: {
    width: 44,
    height: 44,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  digits: { fontVariant: ['tabular-nums'] },
});
