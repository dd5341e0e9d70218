import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { maidianApi } from '#/api/maidian';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { Shuzilm } from '#/plugins/shuzilm/shuzilm';
import { PrefX } from '#/utils/pref_x';
import { setLoadedIndex } from '#/utils/prefs/login';
import { LoginNotification } from './login_notification';

let reminder: LoginNotification;
let steps: string[];

beforeEach(() => {
  vi.useFakeTimers();
  steps = [];
  reminder = new LoginNotification();
  reminder.enabled = true;
  vi.spyOn(Shuzilm, 'getStatus').mockResolvedValue('ok');
  let due = Number.POSITIVE_INFINITY;
  vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockImplementation(({ delay = 0 }) => {
    due = Date.now() + delay * 1000;
  });
  vi.spyOn(LocalNotification, 'cancelAllNotification').mockImplementation(() => {
    if (Date.now() >= due) steps.push('taken back');
    due = Number.POSITIVE_INFINITY;
  });
  vi.spyOn(maidianApi, 'upload').mockImplementation((event) => {
    if (event === 'login_local_notification_trigger') steps.push('told');
  });
});
afterEach(() => {
  PrefX.remove('key_loaded_index');
});

/** A phone's timers stand still meanwhile. */
const away = async (seconds: number) => {
  reminder.sendNotification();
  vi.setSystemTime(Date.now() + seconds * 1000);
  reminder.cancelNotification();
  await vi.advanceTimersByTimeAsync(60_000);
};

test.each<[string, number[], string[], () => unknown]>([
  ['away for long', [6], ['told', 'taken back'], () => {}],
  ['back before', [4], [], () => {}],
  ['away again and again', [4, 6, 6], ['told', 'taken back'], () => {}],
  ['switched off', [6], [], () => (reminder.enabled = false)],
  ['in the app before', [6], [], setLoadedIndex],
])('%s', async (_, times, expected, prepare) => {
  prepare();
  for (const seconds of times) await away(seconds);
  expect(steps).toEqual(expected);
});

test.each([
  [8, 8],
  [null, 5],
])('a timeout of %j is one of %d seconds', async (timeout, expected) => {
  const entry = { key: 'login_local_notification_enable', value: '1', timeout };
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(0, '', { configs: [entry] }));
  await reminder.loadConfig();
  expect(reminder.timeout).toBe(expected);
});
