/*
 * Checks how `PhoneBindingState` moves between its views, with the carrier and the server replaced
 * by spies. One test starts the state fully, and the other calls `bindByCode` directly, so that no
 * question to the carrier interferes.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import * as toasts from '#/utils/toast/toast_util';
import { PhoneBindingState } from './phone_binding_state';

test('there is no way back to a SIM card whose number the carrier could not tell', async () => {
  // Resolves without doing anything, so `isReady` stays false, just as when the carrier gives no
  // number.
  vi.spyOn(jverifyPreLogin, 'preLogin').mockResolvedValue();
  const state = new PhoneBindingState('chat').begin();
  await vi.waitUntil(() => state.loginView === 'phoneCode');
  expect([state.goBack(), state.loginView]).toEqual([false, 'phoneCode']);
  state.end();
});

test('a refused number says why and can be tried again; a bound one is known to the whole app', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const bind = vi.spyOn(loginAction, 'doPhoneBindFromWechat').mockResolvedValue(new ApiResponse(0));
  // The refusal is used up by the first call; the second gets the success set as the default
  // above.
  bind.mockResolvedValueOnce(new ApiResponse(2003, '该手机号已绑定其他账号'));
  const gate = registry.put(new NotBindWechatController());
  // Without `begin()` the carrier isn't asked, and the view stays at `oneClickIndex` until a
  // binding succeeds.
  const state = new PhoneBindingState('chat');
  const proof = { phone: '13800100099', requestId: '', code: '1234', countryCode: '86' };
  await state.bindByCode(proof);
  expect([toast.mock.calls, state.loginView]).toEqual([[['该手机号已绑定其他账号']], 'oneClickIndex']);
  await state.bindByCode(proof);
  // The controller in the registry receives the whole number and shows it with the middle four
  // digits hidden.
  expect([state.loginView, gate.phone]).toEqual(['complete', '138****0099']);
  registry.clear();
});
