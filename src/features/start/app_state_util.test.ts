import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { LogUploader } from '#/utils/log_uploader';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { AppStateUtil } from './app_state_util';
import { AppleAsaManager } from './apple_asa_manager';

test('the start goes on in its order, whatever fails or never ends, and happens once', async () => {
  vi.useFakeTimers();
  const begun: string[] = [];
  const begins = (name: string, becomes: () => unknown) => () => {
    begun.push(name);
    return becomes() as never;
  };
  const fails = () => {
    throw new Error('odd');
  };
  vi.spyOn(AppleAsaManager, 'getAppleAsaDataAndUpload').mockImplementation(
    begins('ads', () => Promise.reject(new Error('late'))),
  );
  vi.spyOn(ShowProgressHud, 'init').mockImplementation(begins('hud', fails));
  vi.spyOn(LogUploader, 'registerUploadListener').mockImplementation(begins('log', fails));
  vi.spyOn(LocationUtil, 'loadLastUpdatedLocationCache').mockImplementation(begins('last place', fails));
  vi.spyOn(LocationUtil, 'requestLocationUpdateInSilentMode').mockImplementation(
    begins('place', () => new Promise(() => {})),
  );
  vi.spyOn(maidianApi, 'upload').mockImplementation((event) => {
    if (event === 'basic_after_app_init') begun.push('done');
  });
  const error = vi.spyOn(Logger, 'error').mockReturnValue();

  const start = AppStateUtil.init();
  await AppStateUtil.init();
  await vi.advanceTimersByTimeAsync(299);
  expect(begun).toEqual(['ads', 'hud', 'log', 'last place', 'place']);
  await vi.advanceTimersByTimeAsync(1);
  await start;
  expect(begun.at(-1)).toBe('done');
  for (const step of ['search ads', 'progress hud', 'log uploads', 'last location'])
    expect(error).toHaveBeenCalledWith(expect.stringContaining(`start: ${step} failed`));

  AppStateUtil.dispose();
  expect(() => emiter.emit('sys_ctrl_supervisor_operate', {} as never)).not.toThrow();
});
