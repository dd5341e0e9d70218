import { Vibration } from 'react-native';
import { expect, test, vi } from 'vitest';
import { isMuted, isSilent } from '#/platform/device/muted';
import { AudioUtil } from '#/utils/audio_util';
import { CallUtil } from './ringing';

vi.mock('#/platform/device/muted');

test.each([
  ['rings', 1, 1],
  ['only vibrates', 0, 1],
  ['is silent', 0, 0],
])('as somebody calls, a phone that %s does just that', (how, sounds, movements) => {
  vi.mocked(isMuted).mockReturnValue(how !== 'rings');
  vi.mocked(isSilent).mockReturnValue(how === 'is silent');
  const rings = vi.spyOn(AudioUtil, 'playMoonCallAuctionLightSFX').mockReset().mockReturnValue();
  const moves = vi.spyOn(Vibration, 'vibrate').mockReset().mockReturnValue();
  CallUtil.vibrateAndPlayAudioWithLoopInApp();
  expect([rings, moves].map(({ mock }) => mock.calls.length)).toEqual([sounds, movements]);
});
