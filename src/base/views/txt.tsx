import type { Ref } from 'react';
import { type GestureResponderEvent, Text, type TextProps } from 'react-native';
import { w } from '#/base/screen';
import { Finger } from '#/base/tap_guard';

interface TxtProps extends TextProps {
  /** In design units. Text within a text takes what it leaves out from there. */
  size?: number;
  color?: string;
  weight?: 400 | 500 | 600 | 700;
  /** Cuts what is longer with an ellipsis. */
  lines?: number;
  ref?: Ref<Text>;
}

/** Text of the design's size, whatever font size the phone is set to. */
export function Txt({ size, color, weight, lines, onPress, style, ...rest }: TxtProps) {
  const own = { color, fontWeight: weight, fontSize: size === undefined ? undefined : w(size) };
  const press = (event: GestureResponderEvent) => {
    Finger.touch(event.nativeEvent);
    onPress?.(event);
  };
  return (
    <Text
      allowFontScaling={false}
      selectable={false}
      numberOfLines={lines}
      {...rest}
      onPress={onPress && press}
      style={[own, style]}
    />
  );
}
