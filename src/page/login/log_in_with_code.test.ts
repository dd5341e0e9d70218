import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import * as toasts from '#/utils/toast/toast_util';
import { LandingState } from './landing_state';
import { logInWithCode } from './log_in_with_code';

test.each([
  ['lost', -1009],
  ['lost', 2001],
  ['lost', 2024],
  ['refused', 2019], // he has only mistyped it
])('a code is %s with the answer %d', async (outcome, errorCode) => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(loginAction, 'doLogoinWithPhoneCode').mockResolvedValue(new ApiResponse(errorCode));
  const landing = new LandingState({ navManual: true, source: 'first' });
  const proof = { phone: '13800100021', countryCode: '86', code: '1234', requestId: '1' };
  expect(await logInWithCode(landing, proof)).toBe(outcome);
});
