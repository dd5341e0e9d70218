import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

/** The style of a view that fills its parent unless it is given a height. */
export const filling = (style: StyleProp<ViewStyle>): StyleProp<ViewStyle> => [
  StyleSheet.flatten(style)?.height === undefined && s.whole,
  style,
];

const s = StyleSheet.create({ whole: { flex: 1 } });
