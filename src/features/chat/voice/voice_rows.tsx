/*
 * Draws the two kinds of voice rows: messages that can be played, and recordings still waiting to
 * be sent. The first makes a `VoicePlayer` for its row and draws the status, progress and heard
 * mark it holds. The second keeps no state of its own and leaves sending to the `Deliveries` part
 * of the chat: `send` when the row appears, `retry` at a tap. Both draw their bubble with
 * `VoiceShape`.
 */
import { useEffect } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { SentStatus } from '#/platform/im/types';
import { Deliveries } from '../deliveries';
import type { ImMessagePendingToSendVoice, ImMessageVoice } from '../messages';
import type { RowProps } from '../rows';
import { VoiceMsgUploadManager } from './voice_msg_upload_manager';
import { VoicePlayer } from './voice_player';
import { VoiceShape } from './voice_shape';

/** A voice message. A tap plays or stops it. */
export function ImVoiceMsgPlayer({ row, chat, isMine }: RowProps<ImMessageVoice>) {
  const player = useModel(() => new VoicePlayer(row, chat));
  const { status, progress } = player;
  const isPlaying = status === 'playing';
  return (
    <View style={[s.row, isMine && s.mine]}>
      <Tap role="button" aria-label={isPlaying ? '停止语音' : '播放语音'} onPress={player.tap}>
        <VoiceShape duration={row.duration} isMine={isMine} isPlaying={isPlaying} progress={progress} />
      </Tap>
      <Mark player={player} />
    </View>
  );
}

/**
 * Shows one mark at most. Loading and failures come before the dot, so an unheard voice whose
 * download failed shows the warning alone.
 */
function Mark({ player: { status, isHeard } }: { player: VoicePlayer }) {
  if (status === 'downloading') return <ActivityIndicator size={w(14)} color={colors.faint} />;
  if (status === 'downloadFailed' || status === 'playFailed')
    return <Icon name="warning-circle-fill" size={18} color={colors.danger} />;
  return status === 'none' && !isHeard && <View aria-label="未听" style={s.dot} />;
}

/** A recording that isn't sent yet. It is sent whenever it appears, and after a failure by a tap. */
export function ImVoiceMsgUploader({ row, chat, isMine }: RowProps<ImMessagePendingToSendVoice>) {
  const { pendingEntity: recorded, rcMsg } = row;
  const deliveries = chat.part(Deliveries);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once each time
  useEffect(() => {
    // Runs once per mount. A recording that was refused, or is a day old or more, isn't sent here:
    // one of 23 hours goes, one of 25 stays.
    if (VoiceMsgUploadManager.goesByItself(recorded)) deliveries?.send(row);
  }, []);
  // Taps count only after a failure, so a recording on its way can't be sent again by tapping.
  return (
    <Tap disabled={rcMsg?.sentStatus !== SentStatus.Failed} onPress={() => deliveries?.retry(row)}>
      <VoiceShape duration={recorded?.duration ?? 0} isMine={isMine} />
    </Tap>
  );
}

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  mine: { flexDirection: 'row-reverse' },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.accent },
});
