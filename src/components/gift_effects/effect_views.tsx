import { useEffect } from 'react';
import type { FeatureViews, RoomViewProps } from '#/components/room/feature_views';
import { GiftFilm } from '#/platform/channels/video_gift';
import { SpinePlayer } from '#/plugins/spine/spine_player';
import { MedalAchieved, WishAchieved } from './achievements';

/** Over the room, and under every finger: what it covers can be tapped all the same. */
function FullScreenEffects({ room: { effects } }: RoomViewProps) {
  useEffect(() => () => effects.onSpinePlayerDispose(), [effects]);
  return (
    <>
      <SpinePlayer
        onSpineControllerCreate={(player) => effects.onSpineControllerCreate(player)}
        onSpinePlayCompleted={() => effects.onSpinePlayCompleted()}
      />
      <GiftFilm />
    </>
  );
}

export const effectViews = {
  spineGift: FullScreenEffects,
  wishFulfilled: WishAchieved,
  medal: MedalAchieved,
} satisfies FeatureViews;
