import { Animated, Easing, type EasingFunction, Platform } from 'react-native';

/** For `useNativeDriver`: phones move views without JavaScript, a browser has no such driver. */
export const nativeDriver = Platform.OS !== 'web';

/** Starts fast and comes to rest gently, like what a finger has thrown. */
export const settling = Easing.bezier(0.32, 0.72, 0, 1);

interface Glide {
  to: number;
  ms: number;
  easing?: EasingFunction;
}

/** Moves a value. `done` comes also where no frames are drawn, as in a hidden tab, but not after another move began. */
export function glide(value: Animated.Value, { to, ms, easing = settling }: Glide, done?: () => void) {
  let waiting = true;
  const end = (arrived: boolean) => {
    clearTimeout(late);
    if (waiting && arrived) done?.();
    waiting = false;
  };
  const late = setTimeout(() => end(true), ms + 500);
  Animated.timing(value, { toValue: to, duration: ms, easing, useNativeDriver: nativeDriver }).start(({ finished }) =>
    end(finished),
  );
}
