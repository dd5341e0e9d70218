import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { Img } from '#/base/views/img';

/** Milliseconds for a whole turn. */
const TURN = 5000;

/** A picture that turns without end: rays of light behind something. */
export function Turning({ src, size }: { src: string; size: number }) {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const whole = { toValue: 1, duration: TURN, easing: Easing.linear, useNativeDriver: nativeDriver };
    const turning = Animated.loop(Animated.timing(turn, whole));
    turning.start();
    return () => turning.stop();
  }, [turn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View style={{ position: 'absolute', transform: [{ rotate }] }}>
      <Img src={src} width={size} height={size} />
    </Animated.View>
  );
}
