import { useEffect, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { Txt } from '#/base/views/txt';

interface RollingProps {
  number: number;
  color: string;
  fontSize: number;
}

const START = 100;

/** A number that rolls to its value within two seconds, from 100 at first. */
export function RollingText({ number, color, fontSize }: RollingProps) {
  const rolling = useRef(new Animated.Value(START)).current;
  const [shown, setShown] = useState(START);

  useEffect(() => {
    const listener = rolling.addListener(({ value }) => setShown(Math.round(value)));
    const easing = Easing.bezier(0.42, 0, 0.58, 1);
    Animated.timing(rolling, { toValue: number, duration: 2000, easing, useNativeDriver: false }).start();
    return () => {
      rolling.stopAnimation();
      rolling.removeListener(listener);
    };
  }, [rolling, number]);

  return (
    <Txt size={fontSize} color={color} weight={600}>
      {shown}
    </Txt>
  );
}
