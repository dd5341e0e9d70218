import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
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
