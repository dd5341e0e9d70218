import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/components/room/feature_views';
import { sevenLayers } from '#/components/seven_seats/seven_seats';
import { RoomScene } from '#/model/room_scene';
import { Head } from './head';

export const layers = sevenLayers({ Background, Head });

function Background({ room }: RoomViewProps) {
  useRedraw(room);
  if (room.roomScene === RoomScene.birthday)
    return <Img src="images/birthday_bg.png" style={StyleSheet.absoluteFill} />;
  return (
    <>
      <Img src="images/background.png" style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, s.tint]} />
    </>
  );
}

const s = sheet({
  tint: { backgroundColor: 'rgba(34, 8, 70, 0.4)' },
});
