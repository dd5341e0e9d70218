import { useEffect } from 'react';
import { Animated } from 'react-native';
import { useEvent } from '#/base/controller';
import { emiter } from '#/base/events';
import { type Obs, useObs } from '#/base/observable';
import { useFromAbove } from '#/components/from_above';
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
  onLeaving: () => void;
  onClosed: () => void;
}

/** Lets a bubble down from the upper edge of the screen. The next one takes its place there. */
export function SlidingBubble({ onScreen, onLeaving, onClosed }: SlidingBubbleProps) {
  const bubble = useObs(onScreen);
  const { frame, come, go } = useFromAbove(() => emiter.emit('click-receive-msg-close-btn'));
  useEffect(come, [come]);
  useEvent('click-receive-msg-close-btn', () => {
    onLeaving();
    go(onClosed);
  });
  return <Animated.View {...frame}>{bubble && <InformationPopUps key={bubble.id} bubble={bubble} />}</Animated.View>;
}
