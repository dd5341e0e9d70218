/*
 * Leads one `VoicePlayer` through a failed load, a retry and playing. Store, downloader and sound
 * are replaced by spies, so only the changes of status and the toasts are tested.
 */
import { expect, test, vi } from 'vitest';
import * as toasts from '#/utils/toast/toast_util';
import type { ChatController } from '../chat_controller';
import type { ImMessageVoice } from '../messages';
import * as kept from './kept_voices';
import { VoiceMsgDownloadManager } from './voice_msg_download_manager';
import { VoiceMsgPlayerManager } from './voice_msg_player_manager';
import { VoicePlayer } from './voice_player';

test('a voice loads when it appears, again at a tap if that failed, and plays at the next', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined);
  vi.spyOn(kept, 'voiceMsgEntityOf').mockResolvedValue(undefined);
  vi.spyOn(kept, 'keepVoice').mockResolvedValue(undefined);
  const path = vi.spyOn(kept, 'audioFileLocalPath').mockResolvedValue(undefined);
  // The value given once is used first: the load at the start fails with an empty path, the retry
  // succeeds.
  vi.spyOn(VoiceMsgDownloadManager, 'startDownload').mockResolvedValue('/a.m4a').mockResolvedValueOnce('');
  const play = vi.spyOn(VoiceMsgPlayerManager, 'startPlay').mockResolvedValue(true);
  const voice = { sender: { id: 9 }, duration: 3000, remoteUrl: 'https://a/a.m4a' } as ImMessageVoice;

  const player = new VoicePlayer(voice, {} as ChatController).begin();
  await vi.waitFor(() => expect(player.status).toBe('downloadFailed'));
  player.tap();
  await vi.waitFor(() => expect(player.status).toBe('none'));
  // The retry only loads. A load plays afterwards only if `#play` had asked for the file.
  expect(play).not.toHaveBeenCalled();
  // From here the file counts as stored, so the tap plays it without another download.
  path.mockResolvedValue('/a.m4a');
  player.tap();
  await vi.waitFor(() => expect(player.status).toBe('playing'));
  expect(toast.mock.calls.map(([words]) => words)).toEqual([
    '语音消息文件下载失败，请稍后重试',
    '语音消息文件下载失败，正在重试下载',
  ]);
  player.end();
});
