import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, PanResponder } from 'react-native';
import { glide } from '#/base/motion';
import { screen, sheet, w } from '#/base/screen';
import { useFreeHeight } from './free_lines';

const MOVE_MS = 600;
/** In points: a shorter swipe up is none. */
const PUSH = 6;

interface SlidingDownProps {
  /** In design units. */
  height?: number;
  /** Called after a swipe up has closed it. Without it, a swipe does nothing. */
  onPushed?: () => void;
  children: ReactNode;
}

/** A card that comes down from the upper edge of the screen. */
export function SlidingDown({ height, onPushed, children }: SlidingDownProps) {
  const { frame, come, go } = useFromAbove(onPushed && (() => go(onPushed)), height);
  useEffect(come, [come]);
  return <Animated.View {...frame}>{children}</Animated.View>;
}

/** The movement of such a card, for cards that also close by themselves. `onPush` is called for a swipe up. */
export function useFromAbove(onPush: (() => void) | undefined, height = 135) {
  const [openness] = useState(() => new Animated.Value(0));
  const { come, go } = useMemo(
    () => ({
      come: () => glide(openness, { to: 1, ms: MOVE_MS }),
      go: (done?: () => void) => glide(openness, { to: 0, ms: MOVE_MS / 2 }, done),
    }),
    [openness],
  );
  const swipe = useSwipeUp(onPush);
  const top = screen.top + w(5) + useFreeHeight();
  const translateY = useMemo(
    () => openness.interpolate({ inputRange: [0, 1], outputRange: [-w(height) - top, 0] }),
    [openness, height, top],
  );
  return { frame: { ...swipe, style: [s.frame, { paddingTop: top, transform: [{ translateY }] }] }, come, go };
}

function useSwipeUp(onPush: (() => void) | undefined) {
  const push = useRef(onPush);
  push.current = onPush;
  return useMemo(() => {
    const isUp = (_: unknown, { dy }: { dy: number }) => !!push.current && dy < -PUSH;
    return PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onMoveShouldSetPanResponderCapture: isUp,
      onPanResponderGrant: () => push.current?.(),
    }).panHandlers;
  }, []);
}

const s = sheet({ frame: { paddingHorizontal: 10, pointerEvents: 'box-none' } });
