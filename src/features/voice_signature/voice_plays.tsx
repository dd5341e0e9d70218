import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useCovered } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { UserVoiceInfo } from '#/model/user_details';
import { OwnSignaturePlayer, ProfileSignaturePlayer, type SignaturePlayer } from './signature_player';

/** The user's own voice signature, on the page where it can be recorded anew. */
export function EditVoicePlay({ voiceInfo }: { voiceInfo: UserVoiceInfo }) {
  const player = useModel(() => new OwnSignaturePlayer(voiceInfo));
  player.voice = voiceInfo;
  useCovered(() => player.stop());
  return (
    <Tap role="button" aria-label={player.isPlaying ? '停止播放语音' : '播放语音'} onPress={player.tap} style={s.edit}>
      <View style={s.disc}>
        <Icon name={player.isPlaying ? 'pause-fill' : 'play-fill'} size={16} color={colors.white} />
      </View>
      <Waves player={player} color={colors.accent} />
      <Seconds player={player} color={colors.accent} />
    </Tap>
  );
}

/** The tab at the right edge of a profile's photos. Its voice begins by itself. */
export function PersonalVoicePlay({ voiceInfo }: { voiceInfo: UserVoiceInfo }) {
  const player = useModel(() => new ProfileSignaturePlayer(voiceInfo));
  useCovered(() => player.cover());
  return (
    <Tap role="button" aria-label={player.isPlaying ? '停止播放语音' : '播放语音'} onPress={player.tap} style={s.touch}>
      <View style={s.tab}>
        <View style={s.disc}>
          <Icon name={player.isPlaying ? 'pause-fill' : 'play-fill'} size={14} color={colors.white} />
        </View>
        {player.isPlaying && <Waves player={player} color={colors.white} />}
        <Seconds player={player} color={colors.white} />
      </View>
    </Tap>
  );
}

const Seconds = ({ player, color }: { player: SignaturePlayer; color: string }) => (
  <Txt size={14} weight={500} color={color} style={s.seconds}>
    {`${player.remaining}"`}
  </Txt>
);

const HEIGHTS = [7, 13, 9, 16, 11, 6];

/** The part that was already played is darker. */
function Waves({ player, color }: { player: SignaturePlayer; color: string }) {
  return (
    <View style={s.waves}>
      {HEIGHTS.map((height, at) => (
        <View
          key={height}
          style={[
            s.wave,
            { height: w(height), backgroundColor: color },
            player.isPlaying && at / HEIGHTS.length >= player.progress && s.waiting,
          ]}
        />
      ))}
    </View>
  );
}

const s = sheet({
  edit: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    paddingLeft: 6,
    paddingRight: 14,
    borderRadius: 20,
    backgroundColor: colors.blush,
  },
  touch: { height: 44, justifyContent: 'center' },
  tab: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 32,
    paddingLeft: 4,
    paddingRight: 10,
    borderTopLeftRadius: 16,
    borderBottomLeftRadius: 16,
    backgroundColor: colors.shade,
  },
  disc: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  seconds: { fontVariant: ['tabular-nums'] },
  waves: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  wave: { width: 2, borderRadius: 1 },
  waiting: { opacity: 0.35 },
});
