import { DeviceEventEmitter } from 'react-native';
import { expect, test, vi } from 'vitest';
import { MediaPlayer } from './media_player.ts';
import type { Publisher } from './publisher';

const player = vi.hoisted(() => ({ muted: false, volume: 1, addListener() {} }));
vi.mock('expo-video', () => ({ createVideoPlayer: () => player }));
vi.mock('#/platform/media/sound_session', () => ({ takeSoundBack() {} }));

test('whoever telephones hears no song meanwhile', () => {
  new MediaPlayer({} as Publisher, () => {}).setVolume(50);
  const heard = [false, true].map((isHeard) => {
    DeviceEventEmitter.emit('roomIsHeard', isHeard);
    return !player.muted;
  });
  expect(heard).toEqual([false, true]);
});
