import { DeviceEventEmitter } from 'react-native';
import { expect, test, vi } from 'vitest';
import { Voice } from './voice.ts';

const microphone = vi.hoisted(() => ({ enabled: true }));
vi.mock('react-native-webrtc', () => ({
  ...{ RTCPeerConnection: null, MediaStream: null },
  mediaDevices: { getUserMedia: async () => ({ getTracks: () => [microphone] }) },
}));
vi.mock('./media', () => import('./media.ts')); // not the browser's
vi.mock('#/platform/device/awake', () => ({}));
vi.mock('#/platform/media/sound_session', () => ({ setSoundFor() {} }));

test('whoever telephones as he comes to the mic is heard there only after his call', async () => {
  DeviceEventEmitter.emit('roomIsHeard', false);
  await new Voice().open('7', true);
  expect(microphone.enabled).toBe(false);
  DeviceEventEmitter.emit('roomIsHeard', true);
  expect(microphone.enabled).toBe(true);
});
