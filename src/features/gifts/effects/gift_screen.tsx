import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen, w } from '#/base/screen';
import { GiftFilm } from '#/platform/channels/video_gift';
import { SpinePlayer } from '#/plugins/spine/spine_player';
import type { GiftPlayer } from './gift_player';

interface GiftScreenProps {
  player: GiftPlayer;
  /** Shows effects above the open gift panel. */
  isPanelOpen: boolean;
  /** Other effects that appear here. */
  children?: ReactNode;
}

/** Moves effects to the middle of the space above the gift panel. */
const LIFT = -(w(426) + screen.bottom) / 2;

/** Where effects appear. Taps go through them. */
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

// Effects wider than the screen are cut off: browsers would scroll the page to them.
const s = StyleSheet.create({ untouched: { pointerEvents: 'none', overflow: 'hidden' } });
