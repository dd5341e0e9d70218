/*
 * Draws the replay of a gift that was drawn as a row of points. `PlayScrawlGiftController` holds
 * the drawing, how many points are out and whether it is complete; each redraw shows that state.
 * While points are still coming, a light marks the latest one.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import type { RoomViewProps } from '#/features/room/feature_views';
import { LEAVING, PlayScrawlGiftController } from './play_scrawl';
import { ScrawlPoints } from './scrawl_points';

/** Replays a drawn gift over the room, gift by gift. At the end it grows and fades. */
export function PlayScrawlGiftWidget({ room }: RoomViewProps) {
  const player = useModel(() => new PlayScrawlGiftController(room.effects.giftDispatcher));
  const { currentScrawl, currentCount, isDrawn, scale } = player;
  const shown = useShown();
  if (!currentScrawl || !shown) return null;
  const points = currentScrawl.points.slice(0, currentCount);
  // With a `currentCount` of 3, points 0 to 2 are drawn and the light is at point 2. There is none
  // before the first point, at a point without an icon, or once the drawing is complete.
  const last = isDrawn ? undefined : points.at(-1);
  return (
    <Leaving when={isDrawn}>
      <ScrawlPoints points={points} {...scale} />
      {!!last?.giftIcon && <View style={[s.light, { left: last.dx * scale.across, top: last.dy * scale.down }]} />}
    </Leaving>
  );
}

/**
 * Wraps the points from the start, not only at the end, so they stay mounted when the fading
 * begins. Both animations take `LEAVING` milliseconds and end together.
 */
function Leaving({ when, children }: { when: boolean; children: ReactNode }) {
  const [opacity] = useState(() => new Animated.Value(1));
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!when) return;
    glide(opacity, { to: 0, ms: LEAVING, easing: Easing.linear });
    glide(scale, { to: 1.5, ms: LEAVING, easing: Easing.inOut(Easing.ease) });
  }, [when, opacity, scale]);
  return <Animated.View style={[whole, { opacity, transform: [{ scale }] }]}>{children}</Animated.View>;
}

/**
 * The margin of -6 puts the middle of the 12 wide light on the point. Its place uses the same
 * `scale` that `ScrawlPoints` receives, so the two stay together.
 */
const s = StyleSheet.create({
  /** Where the next gift appears. */
  light: {
    position: 'absolute',
    width: 12,
    height: 12,
    margin: -6,
    borderRadius: 6,
    backgroundColor: colors.card,
    // biome-ignore lint/plugin: the light of a star
    boxShadow: '0 0 10px 6px rgba(255, 244, 214, 0.85), 0 0 34px 18px rgba(255, 170, 200, 0.5)',
  },
});
/**
 * As large as the screen, so the drawing grows around the screen's middle. It lets touches through
 * to the room.
 */
const whole: ViewStyle = { width: screen.width, height: screen.height, pointerEvents: 'none' };
