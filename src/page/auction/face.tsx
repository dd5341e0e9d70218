import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps } from '#/features/room/feature_views';
import { ExpressionSvgaAnimationWidget } from '#/features/stickers/sticker_views';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

interface FaceProps extends RoomViewProps {
  user?: UserInfo;
  /** Of the portrait, in design units. */
  size: number;
  /** What an empty place shows. */
  empty?: ReactNode;
  /** The place has its own mark for a closed microphone. */
  hidesMuted?: boolean;
  /** Shows waves around the portrait while the user speaks. */
  hasWaves?: boolean;
}

/** The portrait of a user in the auction, with marks for speaking, a closed microphone, and being away from the mic. */
export function Face({ room, user, size, empty, hidesMuted, hasWaves = true }: FaceProps) {
  const seat = room.getOnLiveItemControllerByUserId(user?.id);
  useRedraw(seat);
  const { hasSound, muted } = seat?.onLiveUser ?? {};
  const round = scaled({ width: size, height: size, borderRadius: size / 2 });
  const reach = (size * (WAVE - 1)) / 2;
  return (
    <View style={round}>
      {hasWaves && hasSound && !muted && (
        <Svga
          src={`images/sound_wave_${user?.gender === Gender.female ? 'female' : 'male'}.svga`}
          style={[s.wave, scaled({ left: -reach, top: -reach, width: size * WAVE, height: size * WAVE })]}
        />
      )}
      <View style={[s.portrait, round]}>
        {user ? <Img src={user.portrait} width={size} height={size} placeholder="images/avatar_default.png" /> : empty}
        {user && !seat && (
          <View style={s.away}>
            <Txt size={12} color={colors.white}>
              暂离
            </Txt>
          </View>
        )}
      </View>
      {seat && <ExpressionSvgaAnimationWidget room={room} seat={seat} />}
      {muted && !hidesMuted && (
        <View style={s.muted}>
          <Muted />
        </View>
      )}
    </View>
  );
}

const Muted = ({ size = 16 }: { size?: number }) => (
  <View role="img" aria-label="已闭麦">
    <Img src="images/auction_muted.png" width={size} height={size} />
  </View>
);

/** Width of the waves in widths of the portrait. */
const WAVE = 1.4;

const s = sheet({
  wave: { position: 'absolute', pointerEvents: 'none' },
  portrait: {
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  away: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  muted: { position: 'absolute', right: -3, top: -3 },
});
