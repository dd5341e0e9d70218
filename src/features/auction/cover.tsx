/*
 * Lays a gradient over its whole parent, with the children in the middle. It has no timer: it
 * stays for as long as the caller renders it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';

interface CoverProps {
  /** The room stays visible. */
  isClear?: boolean;
  style?: ViewStyle;
  children: ReactNode;
}

/** Covers the room for some seconds and takes its taps. */
export function Cover({ isClear, style, children }: CoverProps) {
  return (
    <Gradient direction="down" colors={isClear ? CLEAR : DARK} style={[s.whole, style]}>
      {children}
    </Gradient>
  );
}

/**
 * Nothing is dimmed, but the layer has the same size and place as the dark one.
 */
const CLEAR = ['transparent', 'transparent'];
const DARK = [colors.shade, colors.night];
const s = StyleSheet.create({ whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' } });
