import { StyleSheet, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { AuctionRewardWidget } from '#/features/auction/reward';
import { RoundShows } from '#/features/auction/round_shows';
import { RoomBanner } from '#/features/global_banners/marquee_toast';
import type { RoomViewProps } from '#/features/room/feature_views';
import { aboveBar } from '#/features/room/frame/bar_place';
import { roomLayers } from '#/features/room/frame/room_layers';
import { Head } from './head';
import { RequestEntry, WishApplications } from './request_entry';
import { HEIGHT, Stage } from './stage';
import { STAGE } from './stage_parts';

/** At the edge beside the guests of honour, where nobody sits. */
const BESIDE_VIPS = 42 + STAGE.wish + STAGE.rank + 2 * STAGE.gap + 18;
const whole = StyleSheet.absoluteFill as ViewStyle;
const ordinary = roomLayers({ Background, Head, Seats: Stage, height: HEIGHT });
export const layers = {
  ...ordinary,
  applications: { place: { left: 0, bottom: aboveBar + w(40) }, view: WishApplications }, // above what hosts are told
  mic: { ...ordinary.mic, view: RequestEntry },
  recommendButton: { ...ordinary.recommendButton, place: { right: 0, top: screen.top + w(BESIDE_VIPS) } },
  globalBanner: { place: { left: 0, top: screen.top + w(44 + HEIGHT) }, view: BannerBelowStage }, // over no face
  reward: { place: whole, view: AuctionRewardWidget },
  round: { place: whole, view: RoundShows },
};

/** The gift panel opens at the same place: a tap there must not lead to another room. */
function BannerBelowStage({ room }: RoomViewProps) {
  useRedraw(room.gifts);
  return !room.gifts.isOpen && <RoomBanner room={room} />;
}

function Background() {
  return <Img src="images/playroom_auction_bg.png" style={whole} />;
}
