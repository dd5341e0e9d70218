import { useEffect, useState } from 'react';
import { Animated, Easing, type ViewStyle } from 'react-native';
import { useModel } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen } from '#/base/screen';
import { useShown } from '#/base/shown';
import type { RoomViewProps } from '#/components/room/feature_views';
import { LEAVING, PlayScrawlGiftController } from './play_scrawl';
import { ScrawlPoints } from './scrawl_points';

/** Over the room, where somebody's drawing appears as it was drawn. In the end it grows and fades. */
export function PlayScrawlGiftWidget({ room }: RoomViewProps) {
  const player = useModel(() => new PlayScrawlGiftController(room.effects.giftDispatcher));
  const { currentScrawl, currentCount, isDrawn, scale } = player;
  const shown = useShown();
  if (!currentScrawl || !shown) return null;
  return (
    <Leaving when={isDrawn}>
      <ScrawlPoints points={currentScrawl.points.slice(0, currentCount)} {...scale} />
    </Leaving>
  );
}

function Leaving({ when, children }: { when: boolean; children: React.ReactNode }) {
  const [opacity] = useState(() => new Animated.Value(1));
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!when) return;
    glide(opacity, { to: 0, ms: LEAVING, easing: Easing.linear });
    glide(scale, { to: 1.5, ms: LEAVING, easing: Easing.inOut(Easing.ease) });
  }, [when, opacity, scale]);
  return <Animated.View style={[whole, { opacity, transform: [{ scale }] }]}>{children}</Animated.View>;
}

const whole: ViewStyle = { width: screen.width, height: screen.height, pointerEvents: 'none' };
