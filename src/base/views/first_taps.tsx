import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** In milliseconds, as in the permission dialogs of browsers. */
const WAIT = 500;

/**
 * Covers a dialog that comes up by itself and pays, calls or opens a camera with one tap, as its last child: a tap in the first
 * moment was meant for what had been there before.
 */
export function FirstTaps() {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), WAIT);
    return () => clearTimeout(timer);
  }, []);
  return isOver ? null : <View aria-hidden style={StyleSheet.absoluteFill} onStartShouldSetResponder={() => true} />;
}
