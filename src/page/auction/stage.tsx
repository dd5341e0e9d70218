import { View } from 'react-native';
import { sheet } from '#/base/screen';
import type { RoomViewProps } from '#/features/room/feature_views';
import { AuctionGuestWidget } from './host_seats';
import { AuctionRankWidget } from './rank';
import { STAGE } from './stage_parts';
import { AuctionVipWidget } from './vip_seats';
import { AuctionInfoWidget } from './wish_seat';

export const HEIGHT = STAGE.wish + STAGE.rank + STAGE.vips + STAGE.hosts + 3 * STAGE.gap;

/** Each part redraws itself: the wish, those who bid for it, the guests of honour, and who leads the auction. */
export function Stage({ room }: RoomViewProps) {
  const { auction } = room;
  if (!auction) return null;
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
