import { StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/features/room/feature_views';
import { roomLayers } from '#/features/room/frame/room_layers';
import { StreamInfoLayoutWidget } from '#/features/room/seats/seat_frame';
import { RoomScene } from '#/model/room_scene';
import { LiveEmptySeat } from './live_empty_seat';

export const layers = roomLayers({ Background, Seats, height: 357 });

function Background({ room }: RoomViewProps) {
  useRedraw(room);
  const name = room.roomScene === RoomScene.birthday ? 'birthday_bg' : 'background';
  return <Img src={`images/${name}.png`} style={StyleSheet.absoluteFill} />;
}

function Seats({ room }: RoomViewProps) {
  return <StreamInfoLayoutWidget room={room} Empty={LiveEmptySeat} />;
}
