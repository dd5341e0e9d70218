/*
 * Tests `playSound` against a mocked player, which records nothing but calls of `play`, and a set
 * that holds the reasons for keeping the screen on.
 */
import { expect, test, vi } from 'vitest';
import { playSound } from './player.ts';

/**
 * Hoisted, because `vi.mock` factories run before ordinary constants of the module exist.
 */
const play = vi.hoisted(() => vi.fn());
vi.mock('expo-audio', () => {
  const player = { play, addListener() {}, removeAllListeners() {}, pause() {}, remove() {}, release() {} };
  return { createAudioPlayer: () => player };
});
vi.mock('./sound_session', () => ({ setSoundFor: async () => {} }));
const awake = vi.hoisted(() => new Set<string>());
vi.mock('#/platform/device/awake', () => ({
  keepAwake: (reason: string, lasts: boolean) => void (lasts ? awake.add(reason) : awake.delete(reason)),
}));

test('the screen stays on while a voice message plays', () => {
  const voice = playSound('a.m4a', { isVoice: true });
  expect(awake.size).toBe(1);
  voice.stop();
  expect(awake.size).toBe(0);
});

test('a sound that the phone refuses to play is reported as failed, and throws nothing', async () => {
  play.mockImplementation(() => {
    throw new Error('Session activation failed');
  });
  const onFail = vi.fn();
  playSound('a.mp3', { onFail });
  expect(onFail).not.toHaveBeenCalled(); // the caller must get the player first
  // The failure is reported from a timeout of 0 ms, so it has to be waited for.
  await vi.waitFor(() => expect(onFail).toHaveBeenCalledOnce());
});
