import { DeviceEventEmitter } from 'react-native';
import { expect, test, vi } from 'vitest';
import { MediaPlayer } from './media_player.ts';
import type { Publisher } from './publisher';

const player = vi.hoisted(() => ({ muted: false, volume: 1, addListener() {} }));
vi.mock('expo-video', () => ({ createVideoPlayer: () => player }));
vi.mock('react-native-webrtc', () => ({ RTCPeerConnection: null, MediaStream: null }));
vi.mock('./media', () => import('./media.ts')); // not the browser's
vi.mock('#/platform/device/awake', () => ({}));
vi.mock('#/platform/media/sound_session', () => ({ takeSoundBack() {} }));

test('whoever telephones hears no song meanwhile', () => {
  const call = (isHeard: boolean) => {
    DeviceEventEmitter.emit('roomIsHeard', isHeard);
    return !player.muted;
  };
  call(false);
  new MediaPlayer({} as Publisher, () => {}).setVolume(50); // the first song begins
  expect([!player.muted, call(true), call(false)]).toEqual([false, true, false]);
});
