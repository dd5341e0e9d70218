import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/components/room/feature_views';
import { roomLayers } from '#/components/room_page/room_layers';
import { RoomScene } from '#/model/room_scene';
import { Head } from './head';
import { SeatWindow } from './seat_window';

const ordinary = roomLayers({ Background, Head, Seats, height: 363 });
export const layers = {
  ...ordinary,
  recommendButton: { ...ordinary.recommendButton, place: { right: 0, top: screen.top + w(68) } }, // over no face
};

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

/** The guests, in the order of their numbers. */
function Seats({ room }: RoomViewProps) {
  const [, ...guests] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={s.guests}>
      {guests.map((seat) => (
        <SeatWindow key={seat.position} room={room} seat={seat} />
      ))}
    </View>
  );
}

const s = sheet({
  tint: { backgroundColor: 'rgba(34, 8, 70, 0.4)' },
  guests: { width: 375, paddingHorizontal: 5, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
});
