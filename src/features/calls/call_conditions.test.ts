import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { imAction } from '#/api/im_action';
import { nav, openApp } from '#/base/navigation';
import * as dialog from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { handleCallConditions } from './call_conditions';

const she = new UserInfo({ id: 5, gender: Gender.female });
const NO_ANSWER = '网络异常，请稍后重试';
let said: string[];

beforeEach(() => {
  said = [];
  openApp({ '/': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void said.push(String(text)));
  vi.spyOn(dialog, 'showConfirmDialog').mockResolvedValue(true);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const objected = (checkres: number, user = she) => {
  vi.spyOn(imAction, 'getUserCanGoCompanyRoomStatus').mockResolvedValue(new ApiResponse(0, '', { checkres }));
  return handleCallConditions(user, 0);
};

test.each([
  ['she has left', new ApiResponse(0, '', {}), '她已离开直播间'],
  ['nobody knows where she is', new ApiResponse(-1), NO_ANSWER],
])('who wants to follow her into her room hears that %s', async (_, answer, words) => {
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(answer as never);
  expect(await objected(5)).toBe(false);
  await vi.waitFor(() => expect(said).toEqual([words]));
});

test('a hidden noble in a room reads as busy', async () => {
  const hiding = UserInfo.fromJson({ id: 5, noble_info: { noble: 1 }, hide_info: { hide_self: 1 } });
  expect(await objected(5, hiding)).toBe(false);
  expect(said).toEqual(['对方正忙，稍后再试吧']);
  expect(dialog.showConfirmDialog).not.toHaveBeenCalled();
});

test('without an answer about the balance, nothing is said about diamonds', async () => {
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(undefined);
  expect(await objected(1)).toBe(false);
  await vi.waitFor(() => expect([said, nav.stack.length]).toEqual([[NO_ANSWER], 1]));
});

test.each([0, 5])('a caller who has left the page neither calls nor sees a dialog (%i)', async (checkres) => {
  vi.spyOn(permissionUtil, 'checkCameraPermission').mockResolvedValue(true);
  vi.spyOn(permissionUtil, 'checkMicroPhonePermission').mockResolvedValue(true);
  const mayCall = objected(checkres);
  void nav.push('/');
  expect(await mayCall).toBe(false);
  expect(dialog.showConfirmDialog).not.toHaveBeenCalled();
});
