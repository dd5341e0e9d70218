import { type ReactNode, useEffect } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useShown } from '#/base/shown';

/** Swells from the size of its parent to 1.3 times that, paling, and back. All that are seen share one beat. */
export function Pulsing({ children }: { children: ReactNode }) {
  const shown = useShown();
  useEffect(() => (shown ? join() : undefined), [shown]);
  return <Animated.View style={[StyleSheet.absoluteFill, swelling]}>{children}</Animated.View>;
}

/** From 0 to 2 and over again. The phone moves it without JavaScript, whatever hangs on it. */
const beat = new Animated.Value(0);
const swelling = {
  opacity: beat.interpolate({ inputRange: [0, 1, 2], outputRange: [1, 0.5, 1] }),
  transform: [{ scale: beat.interpolate({ inputRange: [0, 1, 2], outputRange: [1, 1.3, 1] }) }],
};

const turn = { toValue: 2, duration: 2000, easing: Easing.linear, isInteraction: false, useNativeDriver: true };
let playing: Animated.CompositeAnimation | undefined;
let seen = 0;

function join() {
  if (!seen++) {
    beat.setValue(0);
    playing = Animated.loop(Animated.timing(beat, turn));
    playing.start();
  }
  return () => {
    if (!--seen) playing?.stop();
  };
}
