import { expect, test, vi } from 'vitest';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { UserVoiceInfo } from '#/model/user_details';
import { isMuted } from '#/platform/device/muted';
import { ProfileSignaturePlayer } from './signature_player';

vi.mock('#/platform/device/muted');

test.each([false, true])('on a phone that is muted (%s) no profile begins to speak by itself', (muted) => {
  vi.useFakeTimers();
  vi.mocked(isMuted).mockReturnValue(muted);
  const plays = vi.spyOn(VoiceMsgPlayerManager, 'play').mockReset().mockResolvedValue(true);
  const player = new ProfileSignaturePlayer(new UserVoiceInfo()).begin();
  vi.advanceTimersByTime(2000);
  expect(plays.mock.calls.length).toBe(muted ? 0 : 1);
  player.end();
});
