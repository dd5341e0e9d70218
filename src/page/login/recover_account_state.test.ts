import { beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { nav, openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as logins from '#/features/login/finish_login';
import * as toasts from '#/utils/toast/toast_util';
import { RecoverAccountState } from './recover_account_state';

const page = { view: () => null };
const data = new ApiResponse(721, '', { session: 's', uid: 7 });
const open = (accountStatus = 0) =>
  new RecoverAccountState({ data, accountStatus, uid: 7, sid: 's', nick: '远', loginFrom: 'Phone' });

let change: MockInstance<typeof loginAction.doCancellationCancel>;

beforeEach(() => {
  openApp({ '/': page, '/recoveraccount': page }, '/recoveraccount');
  change = vi.spyOn(loginAction, 'doCancellationCancel').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(logins, 'finishLogin').mockResolvedValue(true);
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});

test('while the old account is recovered, a new one cannot take its place', async () => {
  const state = open();
  await Promise.all([state.recover(), Promise.resolve().then(() => state.createNew())]);
  expect(change.mock.calls).toEqual([[7, 2, 's']]);
  expect(logins.finishLogin).toHaveBeenCalledWith('Phone', expect.objectContaining({ session: 's', uid: 7 }));
  expect(nav.current.name).toBe('/recoveraccount');
});

test('a new account leads back to the login', async () => {
  await open().createNew();
  expect([change.mock.calls, nav.current.name, nav.current.args]).toEqual([[[7, 1, 's']], '/', { nav_manual: true }]);
});

test('a number that cannot register again keeps the old account as it is', async () => {
  await open(2).createNew();
  expect([change.mock.calls, nav.current.name]).toEqual([[], '/']);
});

test('after a refusal both can be tried again', async () => {
  const state = open();
  change.mockResolvedValueOnce(new ApiResponse(500, '稍后再试'));
  await state.recover();
  expect(toasts.showToastWidget).toHaveBeenCalledWith('稍后再试');
  expect(logins.finishLogin).not.toHaveBeenCalled();
  await state.createNew();
  expect(nav.current.name).toBe('/');
});
