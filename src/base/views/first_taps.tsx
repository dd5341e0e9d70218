import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GLANCE } from '#/base/tap_guard';

/**
 * Lies over what comes up by itself, as the last in it, until the user can have seen that: his taps were meant for what
 * was there before. Whoever goes on tapping hasn't seen it yet, but after a good second he means it. `after`: so many
 * milliseconds it glides to its place; halfway it is all but there.
 */
export function FirstTaps({ after = 0 }: { after?: number }) {
  const [end, setEnd] = useState(() => performance.now() + after / 2 + GLANCE);
  const [latest] = useState(end + 2 * GLANCE);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSeen(true), end - performance.now());
    return () => clearTimeout(timer);
  }, [end]);
  if (isSeen) return null;
  return (
    <View
      aria-hidden
      style={StyleSheet.absoluteFill}
      onStartShouldSetResponder={() => true}
      onResponderGrant={() => setEnd(Math.min(latest, Math.max(end, performance.now() + GLANCE)))}
    />
  );
}
