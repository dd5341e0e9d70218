import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { frameSize } from '#/base/frame_size';

/** The app's frame in points, with the status bar's height and the home indicator's. */
export const screen = frameSize();

/**
 * Everything is written in units of a design 375 wide and 667 high. Lengths are rounded down to 64ths: phones round others
 * to 32 bits, which can make the items of a row longer than the row, so that the last one falls out of it.
 */
export const w = (units: number) => roundedDown((units * screen.width) / 375);
export const h = (units: number) => roundedDown((units * screen.height) / 667);
const roundedDown = (length: number) => Math.floor(length * 64) / 64;

/** For `sheet`: so far from the lower edge, in design units, or further where the phone has a bar of its own. */
export const overPhoneBar = (least: number) => Math.max(least, screen.bottom / w(1) + 8);

type Styles = Record<string, ViewStyle | TextStyle | ImageStyle>;

/** A style sheet in design units: lengths and font sizes are scaled to the screen, once. */
export function sheet<T extends Styles>(styles: T & Styles): T {
  const entries = Object.entries(styles).map(([name, style]) => [name, scaled(style)]);
  return StyleSheet.create<Styles>(Object.fromEntries(entries)) as T;
}

const PLAIN = new Set([
  'aspectRatio',
  'elevation',
  'flex',
  'flexGrow',
  'flexShrink',
  'fontWeight',
  'opacity',
  'scale',
  'scaleX',
  'scaleY',
  'shadowOpacity',
  'zIndex',
  'textShadowOpacity',
]);

/** The style with every length scaled. Numbers in texts ('50%', '45deg') stay as they are. */
export function scaled<S extends object>(style: S): S {
  return Object.fromEntries(
    Object.entries(style).map(([key, value]) => {
      if (typeof value === 'number') return [key, PLAIN.has(key) ? value : w(value)];
      if (Array.isArray(value))
        return [key, value.map((item) => (item && typeof item === 'object' ? scaled(item) : item))];
      return [key, value && typeof value === 'object' && value.constructor === Object ? scaled(value) : value];
    }),
  ) as S;
}
