import { type ReactNode, useEffect, useRef } from 'react';
import { Animated } from 'react-native';
import { nativeDriver } from '#/base/motion';

/** Pops its content up: it grows a little too large, then too small, and comes to rest. */
export function PoppingIn({ children }: { children: ReactNode }) {
  const scale = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const to = (toValue: number, duration: number) =>
      Animated.timing(scale, { toValue, duration, useNativeDriver: nativeDriver });
    const movement = Animated.sequence([to(1.2, 350), to(0.9, 175), to(1, 175)]);
    movement.start();
    return () => movement.stop();
  }, [scale]);
  return <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>;
}
