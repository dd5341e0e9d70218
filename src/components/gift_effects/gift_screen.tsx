import { useEffect } from 'react';
import type { GiftPlayer } from '#/control/gifts/gift_player';
import { GiftFilm } from '#/platform/channels/video_gift';
import { SpinePlayer } from '#/plugins/spine/spine_player';

/** Where the effects of gifts appear. */
export function GiftScreen({ player }: { player: GiftPlayer }) {
  useEffect(() => () => player.onSpinePlayerDispose(), [player]);
  return (
    <>
      <SpinePlayer
        onSpineControllerCreate={(spine) => player.onSpineControllerCreate(spine)}
        onSpinePlayCompleted={() => player.onSpinePlayCompleted()}
      />
      <GiftFilm />
    </>
  );
}
