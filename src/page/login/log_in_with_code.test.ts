import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import * as toasts from '#/utils/toast/toast_util';
import { LandingState } from './landing_state';
import { logInWithCode } from './log_in_with_code';

test.each([
  [2001, '', '验证码不可用，请重新获取验证码'],
  [2019, '', '验证码错误，请输入正确的验证码'],
  [2024, '', '验证码已被使用，请重新获取验证码'],
  [500, '系统维护', '系统维护'],
  [-1009, 'socket', '网络异常，请稍后重试'],
])('a login refused with %i says why', async (errorCode, errorMsg, words) => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(loginAction, 'doLogoinWithPhoneCode').mockResolvedValue(new ApiResponse(errorCode, errorMsg));
  const landing = new LandingState({ navManual: true, source: 'first' });
  const proof = { phone: '13800100021', countryCode: '86', code: '1234', requestId: '1' };
  expect(await logInWithCode(landing, proof)).toBe('refused');
  expect(toast.mock.calls).toEqual([[words]]);
});
