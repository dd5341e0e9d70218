import type { ViewStyle } from 'react-native';

/** A covered page isn't painted, and the Tab key passes it; it keeps its layout, so it is back within a frame. */
export const outOfSight = { visibility: 'hidden' } as ViewStyle;

/** Painted once and then only moved. */
export const moving = { willChange: 'transform' } as ViewStyle;
