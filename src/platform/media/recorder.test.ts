/*
 * Tests what `startRecording` does around the native recorder: the order of silencing and
 * recording, and the reason for keeping the screen on. The mocks write to `happened` and `awake`,
 * which the tests then compare.
 */
import { expect, test, vi } from 'vitest';
import { files } from '#/platform/storage/files';
import { startRecording } from './recorder.ts';

/**
 * Both tests add to this list and nothing empties it, so only the first one can compare it as a
 * whole.
 */
const happened = vi.hoisted((): string[] => []);
vi.mock('expo', () => ({
  requireNativeModule: () => ({
    AudioRecorder: class {
      prepareToRecordAsync() {}
      /**
       * `stop` returns this length, which is read before the recorder is stopped and released.
       */
      getStatus = () => ({ durationMillis: 3000 });
      record = () => happened.push('records');
      stop = async () => happened.push('stops');
      release() {}
    },
  }),
}));
vi.mock('expo-audio', () => ({ AudioQuality: {}, IOSOutputFormat: {} }));
vi.mock('./sound_session', () => ({ setSoundFor: async () => {} }));
const awake = vi.hoisted(() => new Set<string>());
vi.mock('#/platform/device/awake', () => ({
  keepAwake: (reason: string, lasts: boolean) => void (lasts ? awake.add(reason) : awake.delete(reason)),
}));
vi.mock('#/platform/stream/media', () => ({
  silenceRoom: (_why: string, lasts: boolean) => happened.push(lasts ? 'room falls silent' : 'room is heard'),
}));

test('the room is silent while a voice message is recorded', async () => {
  vi.spyOn(files, 'take').mockResolvedValue();
  const recording = await startRecording('/a.m4a', () => {});
  expect(await recording.stop()).toBe(3000);
  // The room must be silent before recording starts and until it has stopped, or it would be heard
  // in the message.
  expect(happened).toEqual(['room falls silent', 'records', 'stops', 'room is heard']);
});

test('the screen stays on while a voice message is recorded', async () => {
  const recording = await startRecording('/a.m4a', () => {});
  expect(awake.size).toBe(1);
  // Cancelling frees the same things as stopping, but takes no file, so `files.take` needs no mock
  // here.
  await recording.cancel();
  expect(awake.size).toBe(0);
});
