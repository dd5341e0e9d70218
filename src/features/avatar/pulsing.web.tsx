import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useShown } from '#/base/shown';

/** Grows to 1.3 times the size of its parent while it fades, and shrinks back. All on the screen pulse in time. */
export function Pulsing({ children }: { children: ReactNode }) {
  const box = useRef<View>(null);
  const shown = useShown();
  useEffect(() => {
    if (!shown) return;
    const element = box.current as unknown as HTMLElement;
    const beat = element.animate(SWELLING, {
      duration: 1000,
      direction: 'alternate',
      iterations: Number.POSITIVE_INFINITY,
    });
    beat.startTime = 0; // of the page: so all keep time
    return () => beat.cancel();
  }, [shown]);
  return (
    <View ref={box} style={StyleSheet.absoluteFill}>
      {children}
    </View>
  );
}

const SWELLING = [
  { opacity: 1, transform: 'scale(1)' },
  { opacity: 0.5, transform: 'scale(1.3)' },
];
