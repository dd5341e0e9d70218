import { StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { Img } from '#/base/views/img';
import { belowSeats } from '#/components/room/below_seats';
import type { RoomViewProps } from '#/components/room/feature_views';
import { sevenLayers } from '#/components/seven_seats/seven_seats';
import { Head } from './head';
import { HostOperation } from './host_operation';

const ordinary = sevenLayers({ Background, Head });
export const layers = { ...ordinary, cardRenewal: { ...ordinary.cardRenewal, view: belowSeats(HostOperation) } };

/** The higher the first guest rises, the brighter it gets. */
function Background({ room: { angels } }: RoomViewProps) {
  useRedraw(angels);
  const level = Math.min(angels?.leader?.currentLevel ?? 0, GROUNDS.length - 1);
  return <Img src={`images/angel_room_${GROUNDS[level]}_angel_bg.png`} style={StyleSheet.absoluteFill} />;
}

const GROUNDS = ['start', 'one', 'two'];
