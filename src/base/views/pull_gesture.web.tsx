import { useState } from 'react';
import { PanResponder, type PanResponderGestureState } from 'react-native';
import type { Pull } from '#/base/views/pull';

/** The header comes out half as far as the finger moves. */
const pulled = ({ dy }: PanResponderGestureState) => Math.max(0, dy / 2);

export function usePullGesture(pull: Pull, isAtTop: () => boolean) {
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        pull.isReady && dy > 4 && dy > Math.abs(dx) * 1.5 && isAtTop(),
      onPanResponderMove: (_, gesture) => pull.drag(pulled(gesture)),
      onPanResponderRelease: (_, gesture) => pull.letGo(pulled(gesture)),
      onPanResponderTerminate: () => pull.letGo(0),
      onPanResponderTerminationRequest: () => false,
    }),
  );
  return { around: responder.panHandlers, control: undefined };
}
