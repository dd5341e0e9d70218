import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import type { Route } from '#/base/navigation';
import * as alerts from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import * as recorder from '#/platform/media/recorder';
import { EditRecordVoiceState } from './edit_record_voice_state';

test('nothing is recorded once the app is left, also where the microphone comes only then', async () => {
  vi.spyOn(permissionUtil, 'checkRecordPermission').mockResolvedValue(true);
  const recording = { stop: vi.fn(), cancel: vi.fn(async () => {}) };
  let begin = (_: typeof recording) => {};
  const beginning = new Promise<typeof recording>((done) => {
    begin = done;
  });
  const start = vi.spyOn(recorder, 'startRecording').mockReturnValue(beginning);
  const voice = new EditRecordVoiceState().begin();
  void voice.start();
  await vi.waitFor(() => expect(start).toHaveBeenCalledOnce());
  emiter.emit('app_lifecycle_paused');
  void voice.start(); // a second tap while the first is under way
  begin(recording);
  await vi.waitFor(() => expect(recording.cancel).toHaveBeenCalledOnce());
  expect([voice.recordStatus, start.mock.calls.length]).toEqual(['ready', 1]);
  voice.end();
});

test('a second tap while a recording is written down costs nothing, and whoever leaves then is asked', async () => {
  vi.spyOn(permissionUtil, 'checkRecordPermission').mockResolvedValue(true);
  const ask = vi.spyOn(alerts, 'showConfirmDialog').mockResolvedValue(undefined);
  let written = (_: number) => {};
  const stop = () => new Promise<number>((done) => (written = done));
  const start = vi.spyOn(recorder, 'startRecording').mockResolvedValue({ stop, cancel: async () => {} });
  const voice = new EditRecordVoiceState().begin();
  await voice.start();
  start.mock.lastCall?.[1]({ duration: 12_400, level: 50 });
  const stopping = voice.stop();
  void voice.stop();
  const close = vi.fn();
  await voice.leave({ close } as unknown as Route);
  written(12_400);
  await stopping;
  expect([ask.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
  expect([voice.recordStatus, voice.duration]).toEqual(['recordSuccess', 12]);
  voice.end();
});
