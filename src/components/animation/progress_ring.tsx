import Svg, { Circle, Path } from 'react-native-svg';
import { w } from '#/base/screen';
import { colors as palette } from '#/base/theme';

interface RingProps {
  /** In design units, like the stroke. */
  radius: number;
  strokeWidth: number;
  /** 0 to 1. */
  value: number;
  /** "#rrggbb", from the start of the filled part to its end. */
  colors: string[];
  backgroundColor?: string;
}

const STEPS = 48;

/** A ring that fills clockwise from the top. Its colours run along it, which no gradient of the drawing library does. */
export function GradientCircularProgressIndicator(props: RingProps) {
  const { radius, strokeWidth, value, colors, backgroundColor = palette.gold } = props;
  const filled = Math.min(Math.max(value, 0), 1);
  const middle = radius - strokeWidth / 2;
  const at = (share: number) => {
    const angle = 2 * Math.PI * share;
    return `${radius + middle * Math.sin(angle)} ${radius - middle * Math.cos(angle)}`;
  };
  const steps = Math.ceil(STEPS * filled);
  return (
    <Svg width={w(2 * radius)} height={w(2 * radius)} viewBox={`0 0 ${2 * radius} ${2 * radius}`}>
      <Circle cx={radius} cy={radius} r={middle} fill="none" stroke={backgroundColor} strokeWidth={strokeWidth} />
      {Array.from({ length: steps }, (_, i) => {
        const from = (filled * i) / steps;
        const to = (filled * (i + 1)) / steps;
        const seam = i + 1 < steps ? 0.002 : 0; // covers the hair line between two pieces
        return (
          <Path
            key={from}
            d={`M${at(from)}A${middle} ${middle} 0 0 1 ${at(to + seam)}`}
            fill="none"
            stroke={between(colors, i / Math.max(steps - 1, 1))}
            strokeWidth={strokeWidth}
          />
        );
      })}
    </Svg>
  );
}

/** The colour at a place of a gradient, 0 to 1. */
function between(colors: string[], place: number): string {
  const along = place * (colors.length - 1);
  const first = Math.min(Math.floor(along), colors.length - 2);
  const [from = palette.white, to = from] = colors.slice(Math.max(first, 0));
  const part = (at: number) => {
    const [a, b] = [from, to].map((color) => Number.parseInt(color.slice(at, at + 2), 16)) as [number, number];
    return Math.round(a + (b - a) * (along - first));
  };
  return `rgb(${part(1)},${part(3)},${part(5)})`;
}
