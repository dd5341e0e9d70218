import type { Ref } from 'react';
import { Text, type TextProps } from 'react-native';
import { w } from '#/base/screen';

interface TxtProps extends TextProps {
  /** In design units. A text within a text inherits what it doesn't set. */
  size?: number;
  color?: string;
  weight?: 400 | 500 | 600 | 700;
  /** Cuts what is longer with an ellipsis. */
  lines?: number;
  ref?: Ref<Text>;
}

/** Text of the design's size, whatever font size the phone is set to. */
export function Txt({ size, color, weight, lines, style, ...rest }: TxtProps) {
  const own = { color, fontWeight: weight, fontSize: size === undefined ? undefined : w(size) };
  return <Text allowFontScaling={false} selectable={false} numberOfLines={lines} {...rest} style={[own, style]} />;
}
