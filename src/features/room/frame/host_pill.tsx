import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { toCardOf } from '../public_screen/message_taps';
import type { RoomController } from '../room_controller';

interface HostPillProps {
  room: RoomController;
  title?: string;
  about?: string | number;
  /** In place of the host's portrait. */
  picture?: string;
  /** Lies under the rest. */
  ground?: ReactNode;
  isWide?: boolean;
  /** In design units. */
  maxWidth?: number;
  /** A tap opens the host's card also while the host is off the mic. */
  opensWhileAway?: boolean;
  /** In place of opening the host's card. */
  onPress?: () => void;
  children: ReactNode;
}

/** The host's portrait and two lines at the head of a room. A tap opens the host's card. */
export function HostPill({
  room,
  title,
  about,
  picture,
  ground,
  isWide,
  maxWidth = PILL.width,
  opensWhileAway,
  onPress,
  children,
}: HostPillProps) {
  const [seat] = room.onLiveUsersController.onLiveItems;
  useRedraw(seat);
  const { creator } = room.roomInfo;
  const isOpen = opensWhileAway || seat?.onLiveUser;
  const toCard = isOpen ? toCardOf(seat?.onLiveUser?.publisher ?? creator, room.roomInfo) : undefined;
  const open = onPress ?? toCard;
  return (
    <Tap disabled={!open} onPress={open} style={[s.pill, scaled({ maxWidth }), isWide && s.wide]}>
      {ground}
      <PillPortrait src={picture || creator?.portrait} isMuted={seat?.onLiveUser?.muted} />
      <View style={[s.words, isWide && s.filling]}>
        <Txt size={14} weight={600} color={colors.white} lines={1}>
          {title}
        </Txt>
        <Txt size={10} color={colors.pale} lines={1}>
          {about}
        </Txt>
      </View>
      {children}
    </Tap>
  );
}

export const PillPortrait = ({ src, isMuted }: { src?: string; isMuted?: boolean }) => (
  <View>
    <Img src={src} width={33} height={33} radius={16.5} placeholder="images/avatar_default.png" />
    {isMuted && (
      <View style={s.muted}>
        <Img src="images/live_room_muted.png" width={33} height={33} style={s.clear} />
      </View>
    )}
  </View>
);

/** In design units. */
export const PILL = { width: 163, height: 35 };

const s = sheet({
  pill: {
    height: PILL.height,
    paddingLeft: 1.5,
    paddingRight: 8,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    backgroundColor: colors.shade,
  },
  wide: { width: PILL.width, overflow: 'hidden' },
  muted: { position: 'absolute', left: 0, top: 0, borderRadius: 16, backgroundColor: colors.shade },
  clear: { backgroundColor: 'transparent' },
  words: { flexShrink: 1, gap: 1 },
  filling: { flex: 1 },
});
