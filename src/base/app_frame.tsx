import type { ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';

/** What the app is drawn in: on a phone, the whole glass. */
export function AppFrame({ children }: { children: ReactNode }) {
  return (
    <View style={StyleSheet.absoluteFill}>
      {/* Dark pages lay light signs over it. Without it, Android keeps those on the light pages that follow. */}
      <StatusBar barStyle="dark-content" />
      {children}
    </View>
  );
}
