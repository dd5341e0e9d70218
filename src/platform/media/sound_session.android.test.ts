/*
 * Tests that `takeSoundBack` on Android repeats the current room and microphone state to the
 * phone, and does nothing outside a room.
 */
import { expect, test, vi } from 'vitest';
import { android } from '#/platform/device/android';
import { setSoundFor, takeSoundBack } from './sound_session.android.ts';

vi.mock('expo-audio', () => ({ setAudioModeAsync: async () => {} }));
vi.mock('#/platform/device/running', () => ({ keepRunning() {}, rest() {} }));
vi.mock('#/platform/device/android', () => ({ android: { setInRoom: vi.fn() } }));

test('after a web page the sound goes back to the room, if the user is in one', async () => {
  const told = vi.mocked(android.setInRoom);
  await setSoundFor('room', true);
  await setSoundFor('mic', true);
  // Each `setSoundFor` above has told the phone already, so those calls are dropped first.
  told.mockClear();
  takeSoundBack();
  expect(told.mock.calls).toEqual([[true, true]]);
  await setSoundFor('mic', false);
  // The uses belong to the module and would otherwise outlast the test.
  await setSoundFor('room', false);
  told.mockClear();
  takeSoundBack();
  expect(told).not.toHaveBeenCalled();
});
