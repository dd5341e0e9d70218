import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { dynamicAction } from '#/api/dynamic_action';
import { matchAction } from '#/api/match_action';
import { registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as conn from '#/control/sdk/conn_sdk';
import * as updates from '#/features/start/update_dialog';
import { Dadavav } from '#/model/dadavav';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import * as host from '#/platform/host';
import { GlobalConfigChannel } from '#/plugins/global_config/global_config_channel';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { TesMarVideoCallGuard } from '#/plugins/tesmar_videocall/tesmar_videocall';
import * as rooms from './go_on';
import { startHome } from './start_home';

afterEach(() => {
  registry.clear();
  DorvZTConfigManager.instance.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

test('calls and strangers find whoever came in before his configuration', async () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', defaultPortrait: 0 });
  const guard = vi.spyOn(TesMarVideoCallGuard, 'startGuardServer').mockResolvedValue(undefined);
  const pool = vi.spyOn(matchAction, 'doJoinPool').mockResolvedValue(new ApiResponse(0));
  const configs = [
    { key: 'start_guard_service', start_guard_service: 1 },
    { key: 'match_ab_test', onoff: 1 },
  ];
  const ask = vi.spyOn(ztAction, 'doGetDynConfigBeforeIndex').mockResolvedValue(new ApiResponse(-1));
  void startHome({ isNewUser: false, greeted: [] });
  await vi.advanceTimersByTimeAsync(6000);
  expect([guard.mock.calls.length, pool.mock.calls.length]).toEqual([0, 0]);
  ask.mockResolvedValue(new ApiResponse(0, '', { configs }));
  await vi.advanceTimersByTimeAsync(10_000);
  await vi.waitFor(() => expect([guard.mock.calls.length, pool.mock.calls.length]).toEqual([1, 1]));
});

test('broadcasts and a newer build reach whoever came in before the server told of them', async () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', defaultPortrait: 0 });
  const logIn = vi.spyOn(conn, 'connSDKLogin').mockReturnValue();
  vi.spyOn(conn, 'initConnsdk').mockReturnValue();
  const offer = vi.spyOn(updates, 'offerUpdate').mockResolvedValue();
  const way = { key: 'global_broadcast_config', global_broadcast_config: 'both', connsdk_init: 1 };
  vi.spyOn(ztAction, 'doGetDynConfigBeforeLogon')
    .mockResolvedValueOnce(new ApiResponse(-1))
    .mockResolvedValue(new ApiResponse(0, '', { configs: [way] }));
  void startHome({ isNewUser: false, greeted: [] });
  await vi.advanceTimersByTimeAsync(10_000);
  expect([logIn.mock.calls.length, offer.mock.calls.length]).toEqual([1, 1]);
});

test('a user who was on the mic when the app ended is led back once the server tells', async () => {
  vi.useFakeTimers();
  const app = Dadavav.instance;
  const known = { id: 7, session: 's', rcToken: 't' };
  const offer = vi.spyOn(rooms, 'offerToGoOn').mockResolvedValue(true);
  const ask = vi.spyOn(app.sources, 'currentUser').mockResolvedValue(undefined);
  app.currentLogonUser = new UserInfo({ ...known, liveinfo: new LiveInfoModel({ state: 1 }) }); // that was last time
  void startHome({ isNewUser: false, greeted: [] });
  await vi.advanceTimersByTimeAsync(6000);
  expect([ask.mock.calls.length > 0, offer.mock.calls]).toEqual([true, []]);
  ask.mockImplementation(async () => new UserInfo({ ...known, nick: '晚风' }));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(offer.mock.calls).toEqual([[expect.objectContaining({ nick: '晚风' })]]);
});

test('a notice that has started an iPhone’s app leads on before the server says anything', async () => {
  vi.useFakeTimers();
  vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
  const app = Dadavav.instance;
  app.currentLogonUser = new UserInfo({ id: 7, session: 's', rcToken: 't' });
  vi.spyOn(app.sources, 'currentUser').mockReturnValue(new Promise(() => {}));
  vi.spyOn(GlobalConfigChannel, 'updateUserIdAndSession').mockResolvedValue();
  const listen = vi.spyOn(TesmarPush, 'setupTesmarPush').mockResolvedValue();
  void startHome({ isNewUser: false, greeted: [] });
  await vi.advanceTimersByTimeAsync(6000);
  expect(listen).toHaveBeenCalled();
});

test('a user who starts without a network is told of new notices once it is there', async () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', rcToken: 't' });
  const ask = vi.spyOn(dynamicAction, 'doGetNoticeList').mockResolvedValue(new ApiResponse(-1));
  void startHome({ isNewUser: false, greeted: [] });
  await vi.advanceTimersByTimeAsync(8000);
  ask.mockClear().mockResolvedValue(new ApiResponse(0, '', []));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(ask).toHaveBeenCalledOnce();
});
