import { AppState, DeviceEventEmitter } from 'react-native';
import { expect, test, vi } from 'vitest';
import { playTrack } from './media.ts';

const microphone = vi.hoisted(() => ({ enabled: true }));
vi.mock('react-native-webrtc', () => ({
  ...{ RTCPeerConnection: null, MediaStream: null },
  mediaDevices: { getUserMedia: async () => ({ getTracks: () => [microphone] }) },
}));
vi.mock('./media', () => import('./media.ts')); // not the browser's
vi.mock('#/platform/device/awake', () => ({}));
vi.mock('#/platform/media/sound_session', () => ({ setSoundFor() {} }));
const turn = vi.spyOn(AppState, 'addEventListener');
const { Voice } = await import('./voice.ts');

test('whoever only listens, with his phone in his pocket, doesn’t have the room aloud among others as his headphones go', async () => {
  const state = vi.spyOn(AppState, 'currentState', 'get').mockReturnValue('background');
  const hers = Object.assign(new EventTarget(), { enabled: false });
  playTrack(hers as unknown as MediaStreamTrack);
  hers.dispatchEvent(new Event('unmute'));
  const isHeard = () => {
    DeviceEventEmitter.emit('headphonesOff');
    return hers.enabled;
  };
  expect(isHeard()).toBe(false);
  turn.mock.lastCall?.[1]('active'); // the app is in front again
  expect(hers.enabled).toBe(true);
  state.mockReturnValueOnce('active');
  expect(isHeard()).toBe(true);
  await new Voice().open('7', true); // on the mic
  expect(isHeard()).toBe(true);
});

test('whoever telephones as he comes to the mic is heard there only after his call', async () => {
  DeviceEventEmitter.emit('roomIsHeard', false);
  await new Voice().open('7', true);
  expect(microphone.enabled).toBe(false);
  DeviceEventEmitter.emit('roomIsHeard', true);
  expect(microphone.enabled).toBe(true);
});
