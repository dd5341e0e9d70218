import { useMemo, useRef } from 'react';
import { Animated, PanResponder } from 'react-native';
import { glide } from '#/base/motion';
import { screen, sheet, w } from '#/base/screen';

const MOVE_MS = 600;
const HEIGHT = 135;
/** Points that a finger has to push it up. */
const PUSH = 6;

/** The movement of a card that comes down from the upper edge of the screen. `onPush`: a finger pushes it up again. */
export function useFromAbove(onPush: () => void) {
  const push = useRef(onPush);
  push.current = onPush;
  return useMemo(() => {
    const place = new Animated.Value(0);
    const isUp = (_: unknown, { dy }: { dy: number }) => dy < -PUSH;
    const { panHandlers } = PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onMoveShouldSetPanResponderCapture: isUp,
      onPanResponderGrant: () => push.current(),
    });
    const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [-w(HEIGHT) - screen.top, 0] });
    return {
      frame: { ...panHandlers, style: [s.frame, { paddingTop: screen.top + w(5), transform: [{ translateY }] }] },
      come: () => glide(place, { to: 1, ms: MOVE_MS }),
      go: (done: () => void) => glide(place, { to: 0, ms: MOVE_MS / 2 }, done),
    };
  }, []);
}

const s = sheet({ frame: { paddingHorizontal: 10, pointerEvents: 'box-none' } });
