import { StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/features/room/feature_views';
import { sevenLayers } from '#/features/room/seven_seats/seven_seats';
import { Head } from './head';
import { HostOperation } from './host_operation';

export const layers = {
  ...sevenLayers({ Background, Head }),
  cardRenewal: { place: { left: 0, top: screen.top + w(427) }, view: HostOperation },
};

/** Its picture follows the level of the leading guest. */
function Background({ room: { angels } }: RoomViewProps) {
  useRedraw(angels);
  const level = Math.min(angels?.leader?.currentLevel ?? 0, GROUNDS.length - 1);
  return <Img src={`images/angel_room_${GROUNDS[level]}_angel_bg.png`} style={StyleSheet.absoluteFill} />;
}

const GROUNDS = ['start', 'one', 'two'];
