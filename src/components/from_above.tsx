import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { Animated, PanResponder } from 'react-native';
import { glide } from '#/base/motion';
import { Obs, useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';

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

/** The number of lines at the top of a room that notices leave free: rooms that are paid by the minute use them. */
const freeLines = new Obs(0);
const LINE = 44;

/** Keeps a line free for the way out of such a room, or for its warning that the money runs out. */
export function useFreeLine(isThere: boolean) {
  useEffect(() => {
    if (!isThere) return;
    freeLines.value++;
    return () => void freeLines.value--;
  }, [isThere]);
}

/** The movement of such a card, for cards that also close by themselves. `onPush` is called for a swipe up. */
export function useFromAbove(onPush: (() => void) | undefined, height = 135) {
  const push = useRef(onPush);
  push.current = onPush;
  const top = screen.top + w(5 + useObs(freeLines) * LINE);
  const { place, panHandlers, come, go } = useMemo(() => {
    const place = new Animated.Value(0);
    const isUp = (_: unknown, { dy }: { dy: number }) => !!push.current && dy < -PUSH;
    const { panHandlers } = PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onMoveShouldSetPanResponderCapture: isUp,
      onPanResponderGrant: () => push.current?.(),
    });
    return {
      place,
      panHandlers,
      come: () => glide(place, { to: 1, ms: MOVE_MS }),
      go: (done?: () => void) => glide(place, { to: 0, ms: MOVE_MS / 2 }, done),
    };
  }, []);
  const translateY = useMemo(
    () => place.interpolate({ inputRange: [0, 1], outputRange: [-w(height) - top, 0] }),
    [place, height, top],
  );
  return { frame: { ...panHandlers, style: [s.frame, { paddingTop: top, transform: [{ translateY }] }] }, come, go };
}

const s = sheet({ frame: { paddingHorizontal: 10, pointerEvents: 'box-none' } });
