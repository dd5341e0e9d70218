import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import type { RoomLayerProps } from '#/features/room/frame/layers';
import { roomLayers } from '#/features/room/frame/room_layers';
import { fillSeat } from '#/features/room/seats/fill_seat';
import { VoiceSeat } from '#/features/room/seats/voice_seat';
import { RoomScene } from '#/model/room_scene';
import { GetDiamondNumWidget } from './get_diamond_num';

const HEIGHT = 350;
const ordinary = roomLayers({ Background, Seats, height: HEIGHT });
const { view: Column } = ordinary.column;
/** The room stays bright while the user types. */
export const layers = { ...ordinary, column: { ...ordinary.column, view: UnderKeyboard }, inputMask: {} };

/** A touch closes the keyboard, and also reaches what lies under the finger. */
function UnderKeyboard(props: RoomLayerProps) {
  const { input } = props.room.sendMessageController;
  return (
    <View onTouchStart={() => input.current?.blur()} style={StyleSheet.absoluteFill}>
      {Column && <Column {...props} />}
    </View>
  );
}

function Background({ room }: RoomViewProps) {
  useRedraw(room);
  const name = room.roomScene === RoomScene.birthday ? 'birthday_bg' : 'voice_room_bg';
  return <Img src={`images/${name}.png`} style={StyleSheet.absoluteFill} />;
}

function Seats({ room }: RoomViewProps) {
  const [host, ...guests] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={s.seats}>
      {host && <Seat room={room} seat={host} />}
      <View style={s.guests}>
        {guests.map((seat) => (
          <View key={seat.position} style={s.guest}>
            <Seat room={room} seat={seat} />
          </View>
        ))}
      </View>
    </View>
  );
}

function Seat({ room, seat }: SeatViewProps) {
  const empty = {
    picture: 'images/voice_room_application.png',
    name: `${seat.position}号位`,
    onPress: () => fillSeat(room),
  };
  return (
    <VoiceSeat room={room} seat={seat} size={75} empty={empty}>
      <GetDiamondNumWidget room={room} seat={seat} />
    </VoiceSeat>
  );
}

const s = sheet({
  seats: { height: HEIGHT, paddingTop: 12, alignItems: 'center', gap: 18 },
  guests: { width: 375, paddingHorizontal: 10, flexDirection: 'row', flexWrap: 'wrap', rowGap: 18 },
  guest: { width: 118, alignItems: 'center' },
});
