import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import type { RoomViewProps } from '#/features/room/feature_views';
import { AuctionGuestWidget } from './host_seats';
import { AuctionRankWidget } from './rank';
import { STAGE } from './stage_parts';
import { AuctionVipWidget } from './vip_seats';
import { AuctionInfoWidget } from './wish_seat';

export const HEIGHT = STAGE.wish + STAGE.rank + STAGE.vips + STAGE.hosts + 3 * STAGE.gap;

/**
 * The wish, those who bid for it, the guests of honour, and the seats of the owner and the host. It is empty until the
 * auction is loaded; then each part redraws itself.
 */
export function Stage({ room }: RoomViewProps) {
  const { auction } = room;
  useRedraw(auction);
  if (!auction?.isLoaded) return <View style={s.stage} />;
  return (
    <View style={s.stage}>
      <AuctionInfoWidget room={room} auction={auction} />
      <AuctionRankWidget room={room} auction={auction} />
      <AuctionVipWidget room={room} auction={auction} />
      <AuctionGuestWidget room={room} auction={auction} />
    </View>
  );
}

const s = sheet({ stage: { height: HEIGHT, gap: STAGE.gap } });
