/*
 * Checks the moment between stopping a recording and having its file written. A second stop must
 * not disturb the first, and leaving must ask instead of closing the page.
 */
import { expect, test, vi } from 'vitest';
import type { Route } from '#/base/navigation';
import * as alerts from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import * as recorder from '#/platform/media/recorder';
import { EditRecordVoiceState } from './edit_record_voice_state';

test('a recording that is being saved survives a second tap, and leaving asks first', async () => {
  vi.spyOn(permissionUtil, 'checkRecordPermission').mockResolvedValue(true);
  const ask = vi.spyOn(alerts, 'showConfirmDialog').mockResolvedValue(undefined);
  // Stop puts the resolver of its promise here, so the test decides when the file is finished.
  let written = (_: number) => {};
  const stop = () => new Promise<number>((done) => (written = done));
  const start = vi.spyOn(recorder, 'startRecording').mockResolvedValue({ stop, cancel: async () => {} });
  const voice = new EditRecordVoiceState().begin();
  await voice.start();
  // The second argument of startRecording is the listener for progress. 12,400 ms are rounded down
  // to 12 seconds, enough to be kept.
  start.mock.lastCall?.[1]({ duration: 12_400, level: 50 });
  const stopping = voice.stop();
  void voice.stop();
  const close = vi.fn();
  await voice.leave({ close } as unknown as Route);
  written(12_400);
  await stopping;
  // The dialog was answered with undefined, which counts as a no, so the route stays open.
  expect([ask.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
  expect([voice.recordStatus, voice.duration]).toEqual(['recordSuccess', 12]);
  voice.end();
});
