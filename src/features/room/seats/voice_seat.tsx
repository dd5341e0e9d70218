import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RedPacketEnd } from '#/features/red_packets/red_packet_views';
import { ExpressionSvgaAnimationWidget } from '#/features/stickers/sticker_views';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { mayKickOut } from '../moderation/keeps_order';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';
import { Away } from './away';
import { manageSeat } from './manage_seat';

interface VoiceSeatProps {
  room: RoomController;
  seat: RoomOnLiveItemController;
  /** Of the portrait, in design units. The seat is as wide as its waves. */
  size: number;
  /** Shown by portrait while the seat is empty. */
  user?: UserInfo;
  /** What stands there without a `user`, and what a tap on it does. */
  empty?: { picture: string; name: string; onPress?: () => unknown };
  /** Over the portrait. */
  children?: ReactNode;
}

/** A user on the mic of a voice room, with waves around the portrait while speaking. */
export function VoiceSeat({ room, seat, size, user, empty, children }: VoiceSeatProps) {
  useRedraw(seat);
  const { onLiveUser: onMic, shownUser } = seat;
  const shown = shownUser?.publisher ?? user;
  const round = scaled({ width: size, height: size, borderRadius: size / 2 });
  const wave = size * WAVE;
  const tap = onMic ? () => tapVoiceSeat(room, onMic) : shown ? undefined : empty?.onPress;
  const name = onMic?.publisher?.nick ?? (shown ? '' : empty?.name);
  return (
    <View style={[s.seat, scaled({ width: wave })]} testID={`seat-${seat.position}`}>
      <Tap
        sinks
        guard
        role="button"
        aria-label={name}
        disabled={!tap}
        onPress={tap}
        style={[s.aboveName, scaled({ width: size })]}
      >
        {onMic?.hasSound && !onMic.muted && (
          <Svga
            src="images/sound_wave.svga"
            style={[s.wave, scaled({ width: wave, height: wave, left: (size - wave) / 2, top: (size - wave) / 2 })]}
          />
        )}
        <View style={[s.portrait, round]}>
          {shown ? (
            <Img src={shown.portrait} width={size} height={size} placeholder="images/avatar_default.png" />
          ) : (
            empty && <Img src={empty.picture} width={size / 2} height={size / 2} style={s.clear} />
          )}
          {!onMic && seat.streamTempBroken && <Away />}
          {onMic?.muted && (
            <View role="img" aria-label="已闭麦" style={s.muted}>
              <Img src="images/live_room_muted.png" width={size * 0.55} height={size * 0.55} style={s.clear} />
            </View>
          )}
        </View>
        {onMic && <ExpressionSvgaAnimationWidget room={room} seat={seat} />}
        {children}
        {onMic && (
          <View style={[s.packet, scaled({ left: (size - PACKET) / 2 })]}>
            <RedPacketEnd room={room} seat={seat} />
          </View>
        )}
      </Tap>
      <Txt size={12} color={onMic ? colors.white : colors.pale} lines={1} style={[s.name, { maxWidth: w(wave) }]}>
        {name}
      </Txt>
    </View>
  );
}

/** As wide as so many portraits. */
const WAVE = 1.36;
/** Larger than the portrait, so that one can read what is in it. */
const PACKET = 110;

/** Users switch their own microphone, the host manages the others, and all give gifts. */
function tapVoiceSeat(room: RoomController, user: LiveRoomOnLiveUser) {
  const isOwn = user === room.onLiveUsersController.getSelfOnLiveUser();
  if (isOwn && room.isOwner) return void room.muting.mutePublish(!user.muted);
  if (isOwn || mayKickOut(room, user.publisher)) return manageSeat(room, user);
  room.gifts.handleOpenGiftWallToSendGiftToUser(user.publisher);
}

const s = sheet({
  seat: { alignItems: 'center', gap: 6 },
  wave: { position: 'absolute', pointerEvents: 'none' },
  portrait: {
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  aboveName: { zIndex: 1 },
  packet: { position: 'absolute', bottom: -26, width: PACKET, height: PACKET, pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
  muted: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  name: { textAlign: 'center' },
});
