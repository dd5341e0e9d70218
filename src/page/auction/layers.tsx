import { StyleSheet, type ViewStyle } from 'react-native';
import { screen, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { AuctionRewardWidget } from '#/features/auction/reward';
import { RoundShows } from '#/features/auction/round_shows';
import { aboveBar } from '#/features/room/frame/bar_place';
import { roomLayers } from '#/features/room/frame/room_layers';
import { Head } from './head';
import { RequestEntry, WishApplications } from './request_entry';
import { HEIGHT, Stage } from './stage';

const whole = StyleSheet.absoluteFill as ViewStyle;
const ordinary = roomLayers({ Background, Head, Seats: Stage, height: HEIGHT });
export const layers = {
  ...ordinary,
  applications: { place: { left: 0, bottom: aboveBar + w(40) }, view: WishApplications }, // above what hosts are told
  mic: { ...ordinary.mic, view: RequestEntry },
  globalBanner: { place: { left: 0, top: screen.top + w(44 + HEIGHT) } }, // over no face
  reward: { place: whole, view: AuctionRewardWidget },
  round: { place: whole, view: RoundShows },
};

function Background() {
  return <Img src="images/playroom_auction_bg.png" style={whole} />;
}
