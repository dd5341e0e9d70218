import type { ReactNode } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';

interface FilmProps {
  /** It still lets the room be seen. */
  isClear?: boolean;
  style?: ViewStyle;
  children: ReactNode;
}

/** Covers the room and goes by itself: whoever taps on it then hits no seat that comes to light. */
export function Film({ isClear, style, children }: FilmProps) {
  return (
    <Gradient direction="down" colors={isClear ? CLEAR : DARK} style={[s.whole, style]}>
      {children}
    </Gradient>
  );
}

const CLEAR = ['transparent', 'transparent'];
const DARK = [colors.shade, colors.night];
const s = StyleSheet.create({ whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' } });
