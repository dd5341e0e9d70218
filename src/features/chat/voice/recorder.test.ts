/*
 * Tests the recorder through a real chat controller, with the microphone, the permission, the
 * toasts and the sending replaced. The replacements write what happens into `said`, in order: the
 * words of a toast, "dropped" for a cancelled recording, "sent" with the duration for a finished
 * one. Each test presses, reports time through `hear`, moves or lifts the finger, and compares
 * that list.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { permissionUtil } from '#/components/permission_util';
import * as rooms from '#/features/room/pre_check';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import * as microphone from '#/platform/media/recorder';
import { files } from '#/platform/storage/files';
import * as toasts from '#/utils/toast/toast_util';
import { as } from '../../../../sandbox/test_services';
import { ChatController } from '../chat_controller';
import { ChatVoices } from './chat_voices';
import { Recorder } from './recorder';

let chat: ChatController;
let recorder: Recorder;
let said: string[];
/** The microphone has run for so many milliseconds. */
let hear: (duration: number) => void;

beforeEach(() => {
  as({ id: 100021, gender: 2 });
  said = [];
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(permissionUtil, 'checkRecordPermission').mockResolvedValue(true);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => void said.push(String(words)));
  vi.spyOn(microphone, 'startRecording').mockImplementation(async (path, onState) => {
    // Keeps the recorder's own callback, so that a test sets the recorded time itself instead of
    // waiting for it.
    hear = (duration) => onState({ duration, level: 60 });
    return {
      async stop() {
        // The recorder looks for the file after stopping. Without one it would show a toast and
        // never reach `say`.
        await files.write(path, new Uint8Array([1]));
        return 0;
      },
      cancel: async () => void said.push('dropped'),
    };
  });
  // A new chat brings a new recorder that has no last recording, so the pause between recordings
  // doesn't refuse the first press of a test.
  chat = new ChatController({ kind: 'full', user: new UserInfo({ id: 100059 }) }).begin();
  recorder = chat.part(Recorder) as Recorder;
  const voices = chat.part(ChatVoices) as ChatVoices;
  vi.spyOn(voices, 'say').mockImplementation(async (_path, duration) => void said.push(`sent ${duration}`));
});
afterEach(() => {
  chat.end();
  registry.clear();
});

// All rows start with 1000 ms heard, which is just long enough to send; 990 replaces that and is
// too short. Moving to -11 passes the limit of 10 for cancelling, -4 is near enough to return, and
// -7 lies between the two limits and changes nothing.
test.each<[what: string, expected: string[], hand: () => void]>([
  ['lets go after a second', ['sent 1000'], () => recorder.release()],
  ['holds on for a minute', ['sent 60000'], () => hear(60_000)],
  ['lets go too early', ['录音时间太短', 'dropped'], () => [hear(990), recorder.release()]],
  ['moves up, and lets go', ['dropped'], () => [recorder.move(-11), recorder.release()]],
  ['moves up and back again', ['sent 1000'], () => [recorder.move(-11), recorder.move(-4), recorder.release()]],
  ['stays up a little', ['dropped'], () => [recorder.move(-11), recorder.move(-7), recorder.release()]],
  ['leaves the app', ['dropped'], () => emiter.emit('app_lifecycle_paused')],
  ['leaves the chat', ['dropped'], () => chat.end()],
])('a finger that %s', async (_what, expected, hand) => {
  const recording = recorder.press();
  // The permission and the start are awaited inside `press`, so the hand may act only after the
  // status has changed.
  await vi.waitFor(() => expect(recorder.status).toBe('recording'));
  hear(1000);
  hand();
  recorder.release(); // ends nothing twice
  await recording;
  expect([said, recorder.status]).toEqual([expected, 'none']);
});

test('a quick tap records nothing, nor does a press within a second after the last recording', async () => {
  const tap = recorder.press();
  // Lifts the finger while `press` still waits for the permission, so the microphone isn't
  // started. This sets no end time, and the next press is accepted at once.
  recorder.release();
  await tap;
  expect(said).toEqual(['录音时间太短']);
  const recording = recorder.press();
  await vi.waitFor(() => expect(recorder.status).toBe('recording'));
  hear(12_345);
  expect(recorder.timerText).toBe('12:34');
  recorder.release();
  // Refused at once because the recording before it is still being finished, which is why this
  // refusal precedes "sent 12345". The press after `await recording` is refused by the one-second
  // pause instead.
  await recorder.press();
  await recording;
  await recorder.press();
  const refusal = '请勿频繁操作，歇会再来吧，亲～';
  expect(said.slice(1)).toEqual([refusal, 'sent 12345', refusal]);
});

test('a user who is on the mic of a room can’t record a voice message', async () => {
  vi.spyOn(rooms, 'isUserOnLive').mockReturnValue(true);
  await recorder.press();
  expect([said, vi.mocked(microphone.startRecording).mock.calls.length]).toEqual([
    ['你当前正在上麦，无法录制语音消息，亲～'],
    0,
  ]);
});
