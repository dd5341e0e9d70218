import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GLANCE } from '#/base/tap_guard';

/**
 * Lies over what somebody else has made come up, as the last in it, until the user can have seen it: his taps were meant
 * for what it covers. Whoever goes on tapping hasn't seen it yet. `after`: so many milliseconds it takes to its place.
 */
export function FirstTaps({ after = 0 }: { after?: number }) {
  const [taps, setTaps] = useState(0);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSeen(true), taps ? GLANCE : after + GLANCE);
    return () => clearTimeout(timer);
  }, [taps, after]);
  if (isSeen) return null;
  return (
    <View
      aria-hidden
      style={StyleSheet.absoluteFill}
      onStartShouldSetResponder={() => true}
      onResponderGrant={() => setTaps(taps + 1)}
    />
  );
}
