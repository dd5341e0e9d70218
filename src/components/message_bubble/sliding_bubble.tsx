import { useEffect, useMemo, useRef } from 'react';
import { Animated, PanResponder } from 'react-native';
import { useEvent } from '#/base/controller';
import { emiter } from '#/base/events';
import { glide } from '#/base/motion';
import { type Obs, useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import type { Bubble } from './bubble_of';
import { InformationPopUps } from './information_pop_ups';

declare module '#/base/events' {
  interface AppEvents {
    /** Takes all bubbles of new messages away. */
    'click-receive-msg-close-btn': undefined;
  }
}

interface SlidingBubbleProps {
  onScreen: Obs<Bubble | undefined>;
  onClosed: () => void;
}

const MOVE_MS = 600;
const HEIGHT = 135;
/** Points that a finger has to push it up. */
const PUSH = 6;

/** Lets a bubble down from the upper edge of the screen. The next one holds it there. */
export function SlidingBubble({ onScreen, onClosed }: SlidingBubbleProps) {
  const bubble = useObs(onScreen);
  const place = useRef(new Animated.Value(0)).current;
  useEffect(() => (bubble ? glide(place, { to: 1, ms: MOVE_MS }) : undefined), [bubble, place]);
  useEvent('click-receive-msg-close-btn', () => glide(place, { to: 0, ms: MOVE_MS / 2 }, onClosed));

  const push = useMemo(() => {
    const isUp = (_: unknown, { dy }: { dy: number }) => dy < -PUSH;
    return PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onMoveShouldSetPanResponderCapture: isUp,
      onPanResponderGrant: () => emiter.emit('click-receive-msg-close-btn'),
    }).panHandlers;
  }, []);
  const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [-w(HEIGHT) - screen.top, 0] });
  return (
    <Animated.View {...push} style={[s.frame, { paddingTop: screen.top + w(5), transform: [{ translateY }] }]}>
      {bubble && <InformationPopUps key={bubble.id} bubble={bubble} />}
    </Animated.View>
  );
}

const s = sheet({ frame: { paddingHorizontal: 10, pointerEvents: 'box-none' } });
