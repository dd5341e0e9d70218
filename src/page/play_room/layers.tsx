import { StyleSheet } from 'react-native';
import { screen, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { roomLayers } from '#/components/room_page/room_layers';
import { Head } from './head';
import { RequestEntry } from './request_entry';
import { HEIGHT, Stage } from './stage';

const ordinary = roomLayers({ Background, Head, Seats: Stage, height: HEIGHT });
export const layers = {
  ...ordinary,
  mic: { ...ordinary.mic, view: RequestEntry },
  globalBanner: { place: { left: 0, top: screen.top + w(44 + HEIGHT) } }, // over no face
};

function Background() {
  return <Img src="images/playroom_auction_bg.png" style={StyleSheet.absoluteFill} />;
}
