import { useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen, w } from '#/base/screen';
import { AngelFaces } from '#/components/angels/angel_views';
import type { FeatureViews, RoomViewProps } from '#/components/room/feature_views';
import { MedalAchieved, WishAchieved } from './achievements';
import { PlayScrawlGiftWidget } from './drawn_gift';
import { GiftScreen } from './gift_screen';

/** Brings the middle of an effect to the middle of what the gift panel leaves free. */
const LIFT = -(w(426) + screen.bottom) / 2;

/**
 * Over the room, and under every finger: what it covers can be tapped all the same. The gift panel stays in sight, since
 * a tap there costs money. Whoever gives sees above it what he has given.
 */
function FullScreenEffects({ room }: RoomViewProps) {
  const { effects, gifts } = room;
  useRedraw(gifts);
  const { isOpen } = gifts;
  const [translateY] = useState(() => new Animated.Value(isOpen ? LIFT : 0));
  useLayoutEffect(() => glide(translateY, { to: isOpen ? LIFT : 0, ms: 200 }), [isOpen, translateY]);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, s.untouched, { transform: [{ translateY }] }]}>
      <GiftScreen player={effects.player} />
      <AngelFaces room={room} />
      <WishAchieved room={room} />
      <MedalAchieved room={room} />
    </Animated.View>
  );
}

// What stands out at its sides is cut off here, lest a browser scrolls the page to it.
const s = StyleSheet.create({ untouched: { pointerEvents: 'none', overflow: 'hidden' } });

export const effectViews = {
  spineGift: FullScreenEffects,
  drawnGift: PlayScrawlGiftWidget,
} satisfies FeatureViews;
