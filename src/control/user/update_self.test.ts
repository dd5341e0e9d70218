import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import * as sdk from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { updateSelf } from './update_self';

beforeEach(() => {
  vi.spyOn(sdk, 'updateRcUserInfo').mockReturnValue(undefined as never);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '旧名', portrait: 'old', height: 160, session: 's' });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('changes that arrive during the request stay, and a new portrait waits for its review', async () => {
  let answer = (_: ApiResponse) => {};
  vi.spyOn(userAction, 'doUpdate').mockReturnValue(new Promise((done) => (answer = done)));
  const saving = updateSelf({ height: 170, portrait: 'new', albums: ['a'], perfection_degree: 1 });
  Dadavav.instance.currentLogonUser = new UserInfo({
    id: 7,
    nick: '新名',
    portrait: 'old',
    height: 160,
    session: 's',
    role: 1,
  });
  const user = { id: 7, height: 1, portrait: 'old', audit_profile: { audit_portrait: 'new' }, role: 0 };
  answer(new ApiResponse(0, '', { user }));
  await saving;
  expect(Dadavav.instance.currentLogonUser).toMatchObject({
    ...{ nick: '新名', role: 1, session: 's', height: 170, albums: ['a'], portrait: 'old' },
    auditProfile: { auditPortrait: 'new' },
  });
});

test.each([new ApiResponse(403, '不行'), new ApiResponse(0), new ApiResponse(-1)])(
  'nothing changes where the server does not take it: %o',
  async (refusal) => {
    vi.spyOn(userAction, 'doUpdate').mockResolvedValue(refusal);
    expect((await updateSelf({ height: 170 })).errorCode).not.toBe(0);
    expect(Dadavav.instance.currentLogonUser?.height).toBe(160);
  },
);

test('a saved change stays, although an older record arrives after it', async () => {
  const app = Dadavav.instance;
  Object.assign(app.currentLogonUser ?? {}, { rcToken: 'r' });
  const older = new UserInfo({ id: 7, nick: '旧名', height: 160, age: 30 });
  vi.spyOn(app.sources, 'currentUser').mockImplementation(() => new Promise((done) => setTimeout(done, 5, older)));
  vi.spyOn(userAction, 'doUpdate').mockResolvedValue(new ApiResponse(0, '', { user: { id: 7 } }));
  const renewing = app.doUpdateCurrentLoginUserInfo();
  await updateSelf({ height: 170 });
  await renewing;
  expect(app.currentLogonUser).toMatchObject({ height: 170, age: 30 });
});
