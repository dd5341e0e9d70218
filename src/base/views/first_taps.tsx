import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** In milliseconds: as long as browsers wait with what asks for a camera. */
const WAIT = 500;

/**
 * Lies for a moment over what comes up by itself and pays, calls or opens a camera with one tap, as the last in it: a
 * finger that was already on its way meant what had been there before.
 */
export function FirstTaps() {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), WAIT);
    return () => clearTimeout(timer);
  }, []);
  return isOver ? null : <View aria-hidden style={StyleSheet.absoluteFill} onStartShouldSetResponder={() => true} />;
}
