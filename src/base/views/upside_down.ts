import type { ViewStyle } from 'react-native';

interface UpsideDown {
  scroller: ViewStyle;
  content?: ViewStyle;
  row?: ViewStyle;
  /** Of the scroll offset, which grows from the bottom up. */
  sign: 1 | -1;
}

const mirror: ViewStyle = { transform: [{ scaleY: -1 }] };

/** What makes a scroll view begin at its bottom: the whole is turned over, and each row back again. */
export const upsideDown: UpsideDown = { scroller: mirror, row: mirror, sign: 1 };
