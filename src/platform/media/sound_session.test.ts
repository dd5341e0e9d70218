/*
 * Tests the audio modes that the iPhone session asks for, at the start and after a room.
 */
import { setAudioModeAsync } from 'expo-audio';
import { expect, test, vi } from 'vitest';
import { setSoundFor, takeSoundBack } from './sound_session';

vi.mock('expo-audio', () => ({ setAudioModeAsync: vi.fn(async () => {}) }));

// Importing the module makes this one call, so this test must come before those that change the
// session.
test('the app’s sounds don’t stop the music of other apps', () => {
  expect(setAudioModeAsync).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ playsInSilentMode: false, interruptionMode: 'mixWithOthers' }),
  );
});

test('once a room and its song are over, a muted iPhone is muted again', async () => {
  vi.useFakeTimers();
  await setSoundFor('room', true);
  takeSoundBack();
  await setSoundFor('room', false);
  vi.mocked(setAudioModeAsync).mockClear(); // now the song has ended, too
  // Passes the 500 ms delay. The uses are read only when the timer fires, so the room is gone by
  // then.
  vi.advanceTimersByTime(1000);
  expect(setAudioModeAsync).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ playsInSilentMode: false }));
});
