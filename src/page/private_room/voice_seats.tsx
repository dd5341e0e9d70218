import { useEffect, useRef } from 'react';
import { Animated, Easing, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import type { RoomViewProps } from '#/features/room/feature_views';
import { VoiceSeat } from '#/features/room/seats/voice_seat';
import { Gender } from '#/model/gender';

/** The host between the man and the woman. */
export function VoiceSeats({ room }: RoomViewProps) {
  const [host] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={s.row}>
      <GuestSeat room={room} gender={Gender.male} />
      {host && <VoiceSeat room={room} seat={host} size={90} user={room.roomInfo.creator} />}
      <GuestSeat room={room} gender={Gender.female} />
    </View>
  );
}

function GuestSeat({ room, gender }: RoomViewProps & { gender: Gender.female | Gender.male }) {
  const seat = room.onLiveUsersController.onLiveItems[gender];
  if (!seat) return null;
  const picture = room.isOwner ? 'voice_room_application' : 'private_voice_room_application';
  const invite = room.isOwner ? () => showHostInviteSheet(room, gender) : undefined;
  const empty = { picture: `images/${picture}.png`, name: '虚位以待', onPress: invite };
  return <VoiceSeat room={room} seat={seat} size={70} empty={empty} />;
}

/** Pulses slowly. */
export function PrivateVoiceRoomAnimateBackground() {
  const light = useRef(new Animated.Value(1)).current;
  useEffect(() => {
    const to = (toValue: number, duration: number, easing: (t: number) => number) =>
      Animated.timing(light, { toValue, duration, easing, useNativeDriver: nativeDriver });
    const loop = Animated.loop(Animated.sequence([to(0.2, 1000, Easing.in(Easing.ease)), to(1, 1500, Easing.linear)]));
    loop.start();
    return () => loop.stop();
  }, [light]);
  return (
    <Animated.View style={{ opacity: light }}>
      <Img src="images/private_voice_room_animate_background.png" width={375} height={375} style={s.clear} />
    </Animated.View>
  );
}

const s = sheet({
  row: { height: 180, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
});
