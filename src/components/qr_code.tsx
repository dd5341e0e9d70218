import encodeQR from 'qr';
import Svg, { Path } from 'react-native-svg';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';

/** A QR code of `text`. */
export const QrCode = ({ text, size }: { text: string; size: number }) => (
  <Svg width={w(size)} height={w(size)} viewBox={`0 0 ${size} ${size}`}>
    <Path d={qrOutline(text, size)} fill={colors.ink} />
  </Svg>
);

/** The outline of the dark squares of a QR code that is `size` wide. */
export function qrOutline(text: string, size: number): string {
  const rows = encodeQR(text, 'raw', { ecc: 'low', border: 1 }).slice(1, -1);
  const unit = size / rows.length;
  const square = (x: number, y: number) => `M${x * unit} ${y * unit}h${unit}v${unit}h${-unit}z`;
  return rows.flatMap((row, y) => row.slice(1, -1).map((isDark, x) => (isDark ? square(x, y) : ''))).join('');
}
