import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useShown } from '#/base/shown';

/** Swells from the size of its parent to 1.3 times that, paling, and back. All that are seen share one beat. */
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
