import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { Guarded } from '#/base/navigator/guarded';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';
import { FeaturesAt, type SeatViewProps } from '../feature_views';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import { SeatPicture } from '../seat_picture';
import { Away } from '../seats/away';
import { GiftArea } from '../seats/gift_area';
import { EmptySeat } from './empty_seat';
import { SeatSwitches } from './seat_switches';

const HOST = { width: 119, height: 119 };
const GUEST = { width: 119, height: 148 };

/** The size of a seat's window, in design units. */
export const sizeOf = ({ position }: RoomOnLiveItemController) => (position === 0 ? HOST : GUEST);

/** The window of a seat: the live picture, and what features show over it. */
export const SeatWindow = ({ room, seat }: SeatViewProps) => (
  <View style={[s.window, scaled(sizeOf(seat))]} testID={`seat-${seat.position}`}>
    <Guarded instead={null}>
      <Seat room={room} seat={seat} />
    </Guarded>
  </View>
);

function Seat({ room, seat }: SeatViewProps) {
  useRedraw(seat);
  const { onLiveUser: onMic, position } = seat;
  const { width, height } = sizeOf(seat);
  const isHost = position === 0;
  const user = onMic?.publisher ?? (isHost ? room.roomInfo.creator : undefined);
  const isCameraOn = isHost ? onMic?.cameraStatus === 0 : onMic?.cameraStatus !== 1;
  return (
    <>
      <SeatPicture
        seat={seat}
        width={width}
        height={height}
        isCameraOn={isCameraOn}
        instead={<Cover user={user} width={width} height={height} />}
      />
      {onMic?.cameraStatus === 1 && room.kind.hidesFaces && <HiddenFace user={user} speaks={onMic.hasSound} />}
      {!onMic && isHost && seat.streamTempBroken && <Away />}
      {!onMic && !isHost && <EmptySeat room={room} />}
      {onMic && (
        <GiftArea room={room} user={user}>
          <FeaturesAt place="seat" room={room} seat={seat} />
          <Layer top={5} right={5}>
            <SeatSwitches room={room} user={onMic} />
          </Layer>
        </GiftArea>
      )}
      <View style={[s.badge, isHost && s.title]}>
        <Txt size={10} weight={500} color={colors.white}>
          {isHost ? room.roomInfo.hostTitle : position}
        </Txt>
      </View>
    </>
  );
}

/** The blurred portrait, while there is no live picture. */
const Cover = ({ user, width, height }: { user?: UserInfo; width: number; height: number }) =>
  user && (
    <View style={scaled({ width, height })}>
      <Img src={user.portrait} width={width} height={height} blur={10} />
      <View style={[s.over, s.dim]} />
    </View>
  );

/** The portrait of a user whose camera is off, with waves while the user speaks. */
const HiddenFace = ({ user, speaks }: { user?: UserInfo; speaks: boolean }) => (
  <View style={[s.over, s.centred]}>
    {speaks && <Svga src="images/sound_wave.svga" style={s.wave} />}
    <Img src={user?.portrait} width={50} height={50} radius={25} placeholder="images/avatar_default.png" />
  </View>
);

const s = sheet({
  window: { borderRadius: 8, overflow: 'hidden', backgroundColor: colors.shade },
  over: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  dim: { backgroundColor: colors.shade },
  centred: { alignItems: 'center', justifyContent: 'center' },
  wave: { position: 'absolute', width: 80, height: 80 },
  badge: {
    position: 'absolute',
    left: 0,
    top: 0,
    minWidth: 17,
    height: 17,
    paddingHorizontal: 5,
    borderBottomRightRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
    backgroundColor: colors.shade,
  },
  title: { backgroundColor: colors.accent },
});
