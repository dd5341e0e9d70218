import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { screen, w } from '#/base/screen';
import { colors, corners } from '#/base/theme';

interface PanelProps {
  /** In design units: 0 for a bar above the keyboard. */
  radius?: number;
  /** Room below the content, in design units; more where the home indicator needs it. */
  foot?: number;
  /** The height of the keyboard, by which the sheet rises. */
  keyboard?: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The background of a sheet, with round upper corners. */
export function Panel({ radius = corners.sheet, foot = 0, keyboard = 0, style, children }: PanelProps) {
  const shape = {
    borderTopLeftRadius: w(radius),
    borderTopRightRadius: w(radius),
    paddingBottom: keyboard ? keyboard + w(foot) : Math.max(screen.bottom, w(foot)),
  };
  return <View style={[s.ground, shape, style]}>{children}</View>;
}

const s = StyleSheet.create({ ground: { overflow: 'hidden', backgroundColor: colors.card } });
