import { expect, test, vi } from 'vitest';
import { connectivity } from '#/platform/device/connectivity';
import type { ChatController } from '../chat_controller';
import type { ImMessageVoice } from '../messages';
import * as kept from './kept_voices';
import { VoiceMsgDownloadManager } from './voice_msg_download_manager';
import { VoicePlayer } from './voice_player';

test('a voice that didn’t arrive comes by itself when there is a network', async () => {
  const listeners = vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {}).mock.calls;
  vi.spyOn(kept, 'voiceMsgEntityOf').mockResolvedValue(undefined);
  vi.spyOn(kept, 'audioFileLocalPath').mockResolvedValue(undefined);
  vi.spyOn(VoiceMsgDownloadManager, 'startDownload').mockResolvedValue('/a.m4a').mockResolvedValueOnce('');
  const voice = { sender: { id: 9 }, duration: 3000 } as ImMessageVoice;
  const player = new VoicePlayer(voice, {} as ChatController).begin();
  await vi.waitFor(() => expect(player.status).toBe('downloadFailed'));
  for (const [tell] of listeners) tell('wifi');
  await vi.waitFor(() => expect(player.status).toBe('none'));
  player.end();
});
