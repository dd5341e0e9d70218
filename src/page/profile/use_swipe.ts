import { useRef, useState } from 'react';
import { PanResponder } from 'react-native';
import { w } from '#/base/screen';

interface Swipe {
  /** Whether a finger at this height may turn the page. */
  mayBegin: (y: number) => boolean;
  /** By 1 to the next page, by -1 to the one before. */
  turn: (by: 1 | -1) => void;
}

/** Turns pages by swipes to the side, in a view that scrolls up and down. */
export function useSwipe(swipe: Swipe) {
  const latest = useRef(swipe);
  latest.current = swipe;
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy, moveY }) =>
        Math.abs(dx) > 12 && Math.abs(dx) > 2 * Math.abs(dy) && latest.current.mayBegin(moveY),
      onPanResponderRelease: (_, { dx, vx }) => {
        if (Math.abs(dx) > w(60) || Math.abs(vx) > 0.4) latest.current.turn(dx < 0 ? 1 : -1);
      },
    }),
  );
  return responder.panHandlers;
}
