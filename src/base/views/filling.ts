import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

/** The style of a view that fills its parent unless it is given a height. */
export const filling = (style: StyleProp<ViewStyle>): StyleProp<ViewStyle> => [
  StyleSheet.flatten(style)?.height === undefined && styles.whole,
  style,
];

const styles = StyleSheet.create({ whole: { flex: 1 } });
