import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** What the app is drawn in: on a phone, the whole glass. */
export function AppFrame({ children }: { children: ReactNode }) {
  return <View style={StyleSheet.absoluteFill}>{children}</View>;
}
