import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { afterNextFrame } from '#/base/frame';
import { GLANCE } from '#/base/tap_guard';

/**
 * Lies over what comes up by itself, as the last in it, until the user can have seen that: his taps were meant for what
 * was there before. Whoever goes on tapping hasn't seen it yet, unless it `isWanted`, but after a good second he means it.
 * `after`: so many milliseconds it glides to its place; halfway it is all but there.
 */
export function FirstTaps({ after = 0, isWanted = false }: { after?: number; isWanted?: boolean }) {
  const [isSeen, setSeen] = useState(false);
  const touchedAt = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // A slow phone takes a while to show it.
    afterNextFrame(() => {
      const start = performance.now() + after / 2;
      const wait = () => {
        const end = Math.min(start + 3 * GLANCE, Math.max(start, touchedAt.current) + GLANCE);
        const left = end - performance.now();
        if (left > 0) timer = setTimeout(wait, left);
        else setSeen(true);
      };
      wait();
    });
    return () => clearTimeout(timer);
  }, [after]);
  if (isSeen) return null;
  return (
    <View
      aria-hidden
      style={StyleSheet.absoluteFill}
      onStartShouldSetResponder={() => true}
      onResponderGrant={() => {
        if (!isWanted) touchedAt.current = performance.now();
      }}
    />
  );
}
