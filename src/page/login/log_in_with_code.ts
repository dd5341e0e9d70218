import type { ApiResponse } from '#/api/api_common';
import { GetPhoneMethod, loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { announceLogin } from '#/features/login/announce_login';
import { takeAnswer } from '#/features/login/login_answer';
import { jumpFillInfoPage } from '#/features/login/next_day';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { LandingState } from './landing_state';
import type { PhoneProof } from './phone_code_state';

/** Logs in with a phone number, or binds it to the account that still needs one. */
export const logInWithCode = (page: LandingState, proof: PhoneProof) => announceLogin(logIn(page, proof));

async function logIn({ isNewDesign, modes: { binding } }: LandingState, proof: PhoneProof) {
  maidianApi.upload('test_click_complete', 'click', {}, { realTime: true });
  const answer = await send(proof, binding);
  const detour = isNewDesign ? jumpFillInfoPage : undefined;
  const outcome = await takeAnswer(answer, 'Phone', { boundTo: binding?.to, detour });
  if (outcome === 'refused') explain(answer);
  return outcome;
}

function send(proof: PhoneProof, binding: LandingState['modes']['binding']) {
  const { phone, countryCode, code, requestId } = proof;
  if (!binding) return loginAction.doLogoinWithPhoneCode(code, countryCode, phone, requestId);
  return binding.to === 'Apple'
    ? loginAction.doAppleLoginPhoneBind(binding.unionId, GetPhoneMethod.CODE, proof)
    : loginAction.doWechatPhoneBind(binding.unionId, GetPhoneMethod.CODE, proof);
}

const refusals: Record<number, string> = {
  2001: '验证码不可用，请重新获取验证码',
  2019: '验证码错误，请输入正确的验证码',
  2024: '验证码已被使用，请重新获取验证码',
};

function explain(answer: ApiResponse) {
  const words = refusals[answer.errorCode];
  if (words) showToastWidget(words);
  else if (answer.isUnknown) toastNoAnswer();
  else toastFailure(answer);
}
