import type { ApiResponse } from '#/api/api_common';
import { GetPhoneMethod, loginAction } from '#/api/login_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { takeAnswer } from '#/features/login/login_answer';
import { jumpFillInfoPage } from '#/features/login/next_day';
import { performed } from '#/features/login/performed';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { LandingState } from './landing_state';
import type { PhoneProof } from './phone_code_state';
import { isCodeSpent } from './sent_code_state';

const refusals: Record<number, string> = {
  2001: '验证码不可用，请重新获取验证码',
  2019: '验证码错误，请输入正确的验证码',
  2024: '验证码已被使用，请重新获取验证码',
};

/** Logs in with a phone number, or binds it to the account that still needs one. */
export const logInWithCode = (page: LandingState, proof: PhoneProof) => performed(logIn(page, proof));

async function logIn(page: LandingState, proof: PhoneProof) {
  const { binding } = page.modes;
  const answer = await page.whileOpen(send(proof, binding));
  if (!answer) return;
  const detour = page.isNew ? jumpFillInfoPage : undefined;
  const outcome = await takeAnswer(answer, 'Phone', { boundTo: binding?.to, detour });
  if (outcome !== 'refused') return outcome;
  explain(answer);
  return isCodeSpent(answer) ? 'lost' : outcome;
}

function explain(answer: ApiResponse) {
  const words = refusals[answer.errorCode];
  if (answer.errorCode < 0) toastNoAnswer();
  else if (words) showToastWidget(words);
  else toastFailure(answer);
}

function send(proof: PhoneProof, binding: LandingState['modes']['binding']) {
  const { phone, countryCode, code, requestId } = proof;
  if (!binding) return loginAction.doLogoinWithPhoneCode(code, countryCode, phone, requestId);
  return binding.to === 'Apple'
    ? loginAction.doAppleLoginPhoneBind(binding.unionId, GetPhoneMethod.CODE, proof)
    : loginAction.doWechatPhoneBind(binding.unionId, GetPhoneMethod.CODE, proof);
}
