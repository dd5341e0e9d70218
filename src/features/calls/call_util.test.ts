import { Vibration } from 'react-native';
import { expect, test, vi } from 'vitest';
import { isMuted } from '#/platform/device/muted';
import { AudioUtil } from '#/utils/audio_util';
import { CallUtil } from './call_util';

vi.mock('#/platform/device/muted');

test.each([false, true])('a phone that is muted (%s) is felt, and not heard, as somebody calls', (muted) => {
  vi.mocked(isMuted).mockReturnValue(muted);
  const rings = vi.spyOn(AudioUtil, 'playMoonCallAuctionLightSFX').mockReset().mockReturnValue();
  const moves = vi.spyOn(Vibration, 'vibrate').mockReset().mockReturnValue();
  CallUtil.vibrateAndPlayAudioWithLoopInApp();
  expect([rings, moves].map(({ mock }) => mock.calls.length)).toEqual([muted ? 0 : 1, 1]);
});
