import { type ReactNode, useEffect } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useShown } from '#/base/shown';

/** Grows to 1.3 times the size of its parent while it fades, and shrinks back. All on the screen pulse in time. */
export function Pulsing({ children }: { children: ReactNode }) {
  const shown = useShown();
  useEffect(() => (shown ? pulse() : undefined), [shown]);
  return <Animated.View style={[StyleSheet.absoluteFill, swelling]}>{children}</Animated.View>;
}

/** Runs from 0 to 2 in a loop. One native animation moves all views, without JavaScript. */
const beat = new Animated.Value(0);
const swelling = {
  opacity: beat.interpolate({ inputRange: [0, 1, 2], outputRange: [1, 0.5, 1] }),
  transform: [{ scale: beat.interpolate({ inputRange: [0, 1, 2], outputRange: [1, 1.3, 1] }) }],
};

const turn = { toValue: 2, duration: 2000, easing: Easing.linear, isInteraction: false, useNativeDriver: true };
let playing: Animated.CompositeAnimation | undefined;
/** How many views are on the screen: the first starts the loop, and the last stops it. */
let shownCount = 0;

function pulse() {
  if (!shownCount++) {
    beat.setValue(0);
    playing = Animated.loop(Animated.timing(beat, turn));
    playing.start();
  }
  return () => {
    if (!--shownCount) playing?.stop();
  };
}
