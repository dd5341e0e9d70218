import type { ViewStyle } from 'react-native';

interface UpsideDown {
  scroller: ViewStyle;
  content?: ViewStyle;
  row?: ViewStyle;
  /** Of the scroll offset, which grows from the bottom up. */
  sign: 1 | -1;
  /** How far one can scroll beyond the bottom. */
  beyond: 0 | 1;
}

// Not scaleY alone: Android scrolls badly with it.
const turned: ViewStyle = { transform: [{ scale: -1 }] };

/** What makes a scroll view begin at its bottom: the whole is turned over, and each row back again. */
export const upsideDown: UpsideDown = { scroller: turned, row: turned, sign: 1, beyond: 0 };
