import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { getLastLogId, setLastLogId } from '#/utils/prefs/login';
import { ApiResponse } from './api_common';
import { beforeLogonKeys } from './config_keys';
import { ztAction } from './dorv_zt_action';
import { expectRequests, me } from './expect_requests';
import { Fetcher } from './fetcher';

const app = Dadavav.instance;
const path = 'POST /api/v1/base/dynconfig/cfg/get';
const user = 'user_level=0&role=0&role_level=0&gender=0&vip=0&location=&user_flag=0&register_time&hometown=&age=999';
const device = { atid: '', ongd: '', cc: '', cv: app.cv, ua: '', devi: '', osversion: '' };

expectRequests({
  loggedIn: [
    [
      () => ztAction.doGetDynConfigByKey('a', { dynamicQueryParams: { uid: 5, more: 1 } }),
      `${path}?uid=5&${user}&real_age=999&face_verified=0&noble=0&more=1`,
      { keys: ['a'] },
    ],
    [
      () => ztAction.updateLogId(),
      'POST /api/v2/base/abtest/logid',
      { app_id: 'quelvar', smid: '', uid: String(me.id), atom: JSON.stringify(device), ...device },
    ],
  ],
  loggedOut: [[() => ztAction.doGetDynConfigByKeys([]), path]],
});

test.each([
  ['com.tesmar.halvinost', ['version_check_manual_halvinost', 'force_update_halvinost']],
  ['com.tesmar.other', ['version_check_manual', 'force_update']],
])('%s asks for its own newest build', async (appId, keys) => {
  const post = vi.spyOn(Fetcher.apiZt, 'doPost').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(app, 'appId', 'get').mockReturnValue(appId);
  await ztAction.doGetDynConfigBeforeLogon();
  expect(post).toHaveBeenCalledWith(
    '/api/v1/base/dynconfig/cfg/get',
    expect.objectContaining({
      data: { keys: [...beforeLogonKeys, ...keys] },
      ...{ connectTimeout: 2500, readTimeout: 1500, writeTimeout: 1500 },
    }),
  );
});

const logId = () => [app.logId, getLastLogId()];
const answer = (data?: object, code = 0) =>
  vi.spyOn(Fetcher.apiZt, 'doPost').mockResolvedValue(new ApiResponse(code, '', data as never));
beforeEach(() => {
  app.logId = '';
  setLastLogId('old');
});
afterEach(() => {
  app.logId = '';
  setLastLogId('');
  app.currentLogonUser = undefined;
});

test('the last log id holds until the server gives a new one', async () => {
  const failed = vi.spyOn(Logger, 'error');
  for (const [data, code] of [[{}, 500], [undefined], [{ logid: 5 }]] as const) {
    answer(data, code);
    await ztAction.updateLogId();
    expect(logId()).toEqual(['old', 'old']);
  }
  expect(failed).toHaveBeenCalledOnce();

  app.currentLogonUser = new UserInfo(me);
  const post = answer({ logid: 'new' });
  await ztAction.updateLogId();
  expect(logId()).toEqual(['new', 'new']);
  const { atom, ...body } = post.mock.lastCall?.[1]?.data ?? {};
  expect(body).toMatchObject({ app_id: 'quelvar', uid: String(me.id), ...JSON.parse(String(atom)) });

  answer({});
  await ztAction.updateLogId();
  expect(logId()).toEqual(['', '']);
});
