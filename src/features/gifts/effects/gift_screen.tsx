import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen, w } from '#/base/screen';
import { GiftFilm } from '#/platform/channels/video_gift';
import { SpinePlayer } from '#/plugins/spine/spine_player';
import type { GiftPlayer } from '../gift_player';

interface GiftScreenProps {
  player: GiftPlayer;
  /** The gift panel stays in sight, since a tap there costs money: whoever gives sees above it what he has given. */
  isPanelOpen: boolean;
  /** Other effects that appear here. */
  children?: ReactNode;
}

/** Brings the middle of an effect to the middle of what the gift panel leaves free. */
const LIFT = -(w(426) + screen.bottom) / 2;

/** Where effects appear, under every finger: what they cover can be tapped all the same. */
export function GiftScreen({ player, isPanelOpen, children }: GiftScreenProps) {
  useRedraw(player);
  const lift = isPanelOpen ? LIFT : 0;
  const [translateY] = useState(() => new Animated.Value(lift));
  useLayoutEffect(() => glide(translateY, { to: lift, ms: 200 }), [lift, translateY]);
  useEffect(() => () => player.onSpinePlayerDispose(), [player]);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, s.untouched, { transform: [{ translateY }] }]}>
      <SpinePlayer
        onSpineControllerCreate={(spine) => player.onSpineControllerCreate(spine)}
        onSpinePlayCompleted={() => player.onSpinePlayCompleted()}
      />
      {player.isFilmOn && <GiftFilm />}
      {children}
    </Animated.View>
  );
}

// What stands out at its sides is cut off here, lest a browser scrolls the page to it.
const s = StyleSheet.create({ untouched: { pointerEvents: 'none', overflow: 'hidden' } });
