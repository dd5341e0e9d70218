import { expect, test, vi } from 'vitest';
import { playSound } from './player.ts';

const play = vi.hoisted(() => vi.fn());
vi.mock('expo-audio', () => {
  const player = { play, addListener() {}, removeAllListeners() {}, pause() {}, remove() {}, release() {} };
  return { createAudioPlayer: () => player };
});
vi.mock('./sound_session', () => ({ setSoundFor: async () => {} }));

test('a phone that refuses a sound keeps nothing else from going on', async () => {
  play.mockImplementation(() => {
    throw new Error('Session activation failed');
  });
  const onFail = vi.fn();
  playSound('a.mp3', { onFail });
  expect(onFail).not.toHaveBeenCalled(); // whoever plays it doesn't know it yet
  await vi.waitFor(() => expect(onFail).toHaveBeenCalledOnce());
});
