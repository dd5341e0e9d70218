/*
 * Checks the state behind the network diagnosis page, with the native plugin replaced by mocks on
 * its two channels. The tests play the plugin's part: `send` delivers a line of progress and
 * `finish` resolves the report, so each decides what has happened when it looks at the state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { provideEvents, provideMethods } from '#/platform/channel';
import { clipboard } from '#/platform/device/clipboard';
import * as toasts from '#/utils/toast/toast_util';
import { NetworkDiagnoseState } from './network_diagnose_state';

const plugin = { startAnalyze: vi.fn(), release: vi.fn() };
let send: (line: unknown) => void;
let finish: (report: string) => void;

beforeEach(() => {
  provideMethods('com.tesmar.morva/network_diagnose', () => plugin);
  // Ending the subscription turns `send` into a no-op, so lines sent later go nowhere.
  provideEvents('com.tesmar.morva/network_diagnose_event', (to) => {
    send = to;
    return () => {
      send = () => {};
    };
  });
  // The run stays open until a test calls `finish`, which is assigned only once `startAnalyze` has
  // been called. A test has to wait for that call first.
  plugin.startAnalyze.mockImplementation(() => new Promise<string>((done) => (finish = done)));
  plugin.release.mockClear();
  vi.spyOn(clipboard, 'write').mockResolvedValue();
  vi.spyOn(toasts, 'showToastWidget');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

// The first `copy` comes while the report is missing and must leave the clipboard alone.
test('shows the lines as they come, and copies the report once it is there', async () => {
  const state = new NetworkDiagnoseState().begin();
  await vi.waitFor(() => expect(plugin.startAnalyze).toHaveBeenCalled());
  expect(plugin.startAnalyze.mock.lastCall?.[0]).toMatchObject({ uid: '7', config: { ping_times: 1 } });
  send('一\n');
  send('二\n');
  await state.copy();
  expect(clipboard.write).not.toHaveBeenCalled();

  finish('报告');
  await vi.waitFor(() => expect(state).toMatchObject({ isAnalyzing: false, progress: '一\n二\n', report: '报告' }));
  await state.copy();
  expect(clipboard.write).toHaveBeenCalledExactlyOnceWith('报告');
  expect(toasts.showToastWidget).toHaveBeenCalledExactlyOnceWith('复制成功');
});

// The second line is sent after the end and must not be added to the progress.
test('closing the page ends the run', async () => {
  const state = new NetworkDiagnoseState().begin();
  send('一\n');
  state.end();
  await vi.waitFor(() => expect(plugin.release).toHaveBeenCalledOnce());
  send('二\n');
  expect(state.progress).toBe('一\n');
});

// The manager throws before it reaches the plugin; the state turns that into a toast and stops
// analyzing.
test('without a user there is nothing to diagnose', async () => {
  Dadavav.instance.currentLogonUser = undefined;
  const state = new NetworkDiagnoseState().begin();
  await vi.waitFor(() => expect(toasts.showToastWidget).toHaveBeenCalledExactlyOnceWith('检测失败，请重试'));
  expect(state.isAnalyzing).toBe(false);
});
