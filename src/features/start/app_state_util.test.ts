import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { taskPops } from '#/features/tasks/sign_in';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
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

test('after half an hour a return asks for balance and prices, and further ones ask no more', () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
  vi.spyOn(taskPops, 'askCanSignIn').mockResolvedValue(false);
  vi.spyOn(userAction, 'doGetServerTimestampInSeconds').mockResolvedValue(0);
  const renew = vi.spyOn(payAdapter, 'renew').mockResolvedValue(undefined);
  const refresh = vi.spyOn(DorvZTConfigManager.instance, 'refresh').mockResolvedValue(true);
  const gifts = vi.fn();
  emiter.on('refresh_gift_wall', gifts);
  const asked = [20, 20, 1].map((minutes) => {
    vi.advanceTimersByTime(minutes * 60_000);
    emiter.emit('app_lifecycle_resumed');
    return [renew, gifts].map(({ mock }) => mock.calls.length);
  });
  expect(asked).toEqual([
    [0, 0],
    [1, 1],
    [1, 1],
  ]);
  expect(refresh).toHaveBeenCalledWith('company_room_cost_per_minute');
  registry.clear();
  Dadavav.instance.currentLogonUser = undefined;
});
