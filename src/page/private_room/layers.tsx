import { StyleSheet, View } from 'react-native';
import { screen, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomLayers } from '#/features/room/frame/layers';
import { roomLayers } from '#/features/room/frame/room_layers';
import { StreamInfoLayoutWidget } from '#/features/room/seats/seat_frame';
import { PaidMinutesStrip } from './paid_minutes_strip';
import { PrivateEmptySeat } from './private_empty_seat';
import { PrivateVoiceRoomAnimateBackground, VoiceSeats } from './voice_seats';

/** The mic is paid by the minute, so a countdown of minutes takes the place of the card's renewal. */
const withMinutes = (layers: ReturnType<typeof roomLayers>): RoomLayers => ({
  ...layers,
  cardRenewal: { ...layers.cardRenewal, view: PaidMinutesStrip },
  privateReward: { place: { right: w(7), top: screen.top + w(284) } },
});

export const videoLayers = withMinutes(
  roomLayers({
    height: 357,
    Background: Ground,
    Seats: ({ room }: RoomViewProps) => <StreamInfoLayoutWidget room={room} Empty={PrivateEmptySeat} />,
  }),
);

const voice = withMinutes(
  roomLayers({
    height: 180,
    Background: () => (
      <>
        <Ground />
        <PrivateVoiceRoomAnimateBackground />
      </>
    ),
    Seats: VoiceSeats,
  }),
);

/** Its seats end above the keyboard: the countdown below them stays while the user types. */
export const voiceLayers: RoomLayers = { ...voice, muteCountDown: { place: voice.muteCountDown?.place } };

function Ground() {
  return (
    <>
      <Img src="images/background.png" style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, { backgroundColor: colors.shade }]} />
    </>
  );
}
