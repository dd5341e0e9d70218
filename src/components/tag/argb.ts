import type { ViewStyle } from 'react-native';
import { gradientKey } from '#/base/views/gradient';
import type { Gradient } from '#/model/decoration';

/** A colour as the server writes it. */
export function argb(colour: number): string {
  const [a = 0, r, g, b] = [24, 16, 8, 0].map((shift) => (colour >>> shift) & 255);
  return `rgba(${r}, ${g}, ${b}, ${Math.round((a / 255) * 1000) / 1000})`;
}

/** Cells of the grid by column and row, each 0 to 2; the middle of the upper edge where there is none. */
const cell = (place: number) => (place >= 1 && place <= 9 ? [(place - 1) % 3, Math.trunc((place - 1) / 3)] : [1, 0]);

/** The background of a view: one colour, or a gradient between two places of it. */
export function background({ colors, stops, begin, end }: Gradient): ViewStyle {
  if (colors.every((colour) => colour === colors[0])) return { backgroundColor: argb(colors[0] ?? 0) };
  const [x0 = 0, y0 = 0] = cell(begin);
  const [x1 = 0, y1 = 0] = cell(end);
  const towards = [y1 < y0 && 'top', y1 > y0 && 'bottom', x1 < x0 && 'left', x1 > x0 && 'right'].filter(Boolean);
  const [from, to] = Math.abs(x1 - x0) >= Math.abs(y1 - y0) ? [x0, x1] : [y0, y1];
  /** In percent of the way from edge to edge. */
  const at = (stop: number) => 50 * ((from <= to ? from : 2 - from) + stop * Math.abs(to - from));
  const places = colors.map((colour, i) => `${argb(colour)} ${at(stops[i] ?? 0)}%`);
  return { [gradientKey]: `linear-gradient(to ${towards.join(' ') || 'right'}, ${places.join(', ')})` };
}
