import { useRedraw } from '#/base/controller';
import { AngelFaces } from '#/features/angels/angel_views';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { MedalAchieved, WishAchieved } from './achievements';
import { PlayScrawlGiftWidget } from './drawn_gift';
import { GiftScreen } from './gift_screen';

function FullScreenEffects({ room }: RoomViewProps) {
  const { effects, gifts } = room;
  useRedraw(gifts);
  return (
    <GiftScreen player={effects.player} isPanelOpen={gifts.isOpen}>
      <AngelFaces room={room} />
      <WishAchieved room={room} />
      <MedalAchieved room={room} />
    </GiftScreen>
  );
}

export const effectViews = {
  spineGift: FullScreenEffects,
  drawnGift: PlayScrawlGiftWidget,
} satisfies FeatureViews;
