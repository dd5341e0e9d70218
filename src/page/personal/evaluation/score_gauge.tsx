import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Svg, { Line, Path } from 'react-native-svg';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';

const [WIDTH, HEIGHT] = [206, 94];
const RADIUS = WIDTH / 2;
/** Room around the arc for its round ends. */
const EDGE = 10;
const TICKS = 20;
/** Milliseconds in which the gauge fills. */
const RISE = 1000;

interface GaugeProps {
  /** In percent, below 0 for none. The arc ends at 100, the number doesn't. */
  value: number;
}

/** The share of good ratings, on a half circle that fills. */
export function ScoreGauge({ value }: GaugeProps) {
  const shown = useRising(value);
  const progress = Math.max(0, Math.min(shown, 100));
  const arc = `M0 ${HEIGHT}A${RADIUS} ${RADIUS} 0 0 1 ${WIDTH} ${HEIGHT}`;
  const length = Math.PI * RADIUS;
  const box = `${-EDGE} ${HEIGHT - RADIUS - EDGE} ${WIDTH + 2 * EDGE} ${RADIUS + 2 * EDGE}`;
  return (
    <View style={s.gauge}>
      <Svg width={w(WIDTH + 2 * EDGE)} height={w(RADIUS + 2 * EDGE)} viewBox={box}>
        <Path d={arc} stroke={colors.ink} strokeOpacity={0.09} {...STROKE} />
        {progress > 0 && (
          <Path d={arc} stroke={colors.white} strokeDasharray={[(length * progress) / 100, 2 * length]} {...STROKE} />
        )}
        {ticks.map(({ at, ...ends }) => (
          <Line key={at} {...ends} stroke={colors.white} strokeOpacity={at <= progress ? 1 : 0.24} strokeWidth={2} />
        ))}
      </Svg>
      <View style={s.words}>
        <Txt size={12} color={colors.pale}>
          好评率
        </Txt>
        <Txt size={value < 0 ? 32 : 38} weight={value < 0 ? 400 : 700} color={colors.white} style={s.number}>
          {value < 0 ? '--' : `${Math.round(shown)}%`}
        </Txt>
      </View>
    </View>
  );
}

const STROKE = { fill: 'none', strokeWidth: 15, strokeLinecap: 'round' } as const;

/** Inside the arc. Each lights up as soon as the arc has reached it. */
const ticks = Array.from({ length: TICKS }, (_, i) => {
  const share = i / (TICKS - 1);
  const point = (inset: number) => [
    RADIUS - Math.cos(Math.PI * share) * (RADIUS - inset),
    HEIGHT - Math.sin(Math.PI * share) * (RADIUS - inset),
  ];
  const [[x1, y1], [x2, y2]] = [point(20), point(15)];
  return { at: share * 100, x1, y1, x2, y2 };
});

/** Counts up to the value, once. */
function useRising(value: number): number {
  const [share, setShare] = useState(0);
  useEffect(() => {
    const start = performance.now();
    let frame = requestAnimationFrame(function rise(now) {
      const passed = Math.max(0, Math.min((now - start) / RISE, 1));
      setShare(passed);
      if (passed < 1) frame = requestAnimationFrame(rise);
    });
    return () => cancelAnimationFrame(frame);
  }, []);
  return value < 0 ? value : value * share;
}

const s = sheet({
  gauge: { alignSelf: 'center' },
  words: { position: 'absolute', left: 0, right: 0, bottom: 6, alignItems: 'center' },
  number: { fontVariant: ['tabular-nums'] },
});
