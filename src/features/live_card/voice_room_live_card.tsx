import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomInfo } from '#/model/room';
import { seatedIn } from './card_rules';
import { SeatRow } from './seat_row';

const GROUNDS = [gradients.dusk, gradients.violet, gradients.accent, gradients.blue];

/** The face of a voice room: its host and guests on a colour with a breathing wave. */
export function VoiceRoomLiveCard({ roomInfo: room }: { roomInfo: RoomInfo }) {
  const [anyGround] = useState(() => Math.floor(Math.random() * 3));
  const wanted = /^[0-3]$/.test(room.backColor ?? '') ? Number(room.backColor) : anyGround;
  return (
    <Gradient colors={GROUNDS[wanted] ?? []} direction="diagonal" style={s.card}>
      <VoiceRoomBgAnimationWidget />
      <Img src={room.creator?.portrait} width={51} height={51} radius={25.5} placeholder="images/avatar_default.png" />
      <Txt size={10} color={colors.pale} lines={1}>
        {room.creator?.nick}
      </Txt>
      <Txt size={16} weight={600} color={colors.white} lines={1} style={s.name}>
        {room.roomName}
      </Txt>
      <SeatRow guests={seatedIn(room, 6)} size={22} step={17} isFirstOnTop />
    </Gradient>
  );
}

/** Fades for a second and comes back a little slower, for as long as it is seen. */
function VoiceRoomBgAnimationWidget() {
  const [opacity] = useState(() => new Animated.Value(1));
  const isShown = useShown();
  useEffect(() => {
    if (!isShown) return;
    const move = (toValue: number, duration: number, easing = Easing.linear) =>
      Animated.timing(opacity, { toValue, duration, easing, isInteraction: false, useNativeDriver: nativeDriver });
    const breath = Animated.loop(Animated.sequence([move(0.4, 1000, Easing.bezier(0.42, 0, 1, 1)), move(1, 1500)]));
    breath.start();
    return () => breath.stop();
  }, [isShown, opacity]);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>
      <Img src="images/live_card_voice_bg.png" height={90} fit="fill" style={s.wave} />
    </Animated.View>
  );
}

const s = sheet({
  card: { width: '100%', height: '100%', alignItems: 'center', paddingTop: 30, paddingHorizontal: 12 },
  wave: { width: '100%', aspectRatio: undefined },
  name: { marginTop: 1, marginBottom: 7 },
});
