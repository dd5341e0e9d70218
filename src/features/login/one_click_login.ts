import { GetPhoneMethod, loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { UserConfigManager } from '#/control/config/user_config_manager';
import type { CarrierLogin } from '#/platform/vendor/carrier';
import { showToastWidget } from '#/utils/toast/toast_util';
import { jverifyPreLogin, TOKEN } from './jverify_pre_login';
import { type Binding, takeAnswer } from './login_answer';

declare module '#/base/events' {
  interface AppEvents {
    /** The login goes on with a phone number and a code. */
    show_phone_code: undefined;
  }
}

/** Logs in with the number of the SIM card, or binds it. Where that fails, the user goes on with a code. */
export async function oneClickLogin(binding?: Binding) {
  if (jverifyPreLogin.preLoginStatus === 'preLoginInvalid') await jverifyPreLogin.preLogin();
  if (!jverifyPreLogin.isReady) return emiter.emit('show_phone_code');

  const failure = `一键${binding ? '绑定' : '登录'} 失败，请尝试验证码登录`;
  const token = await jverifyPreLogin.authorise(reportToken);
  if (!token) {
    maidianApi.upload('quick_fail', 'click', {}, { realTime: true });
    return goOnWithCode(failure);
  }
  const answer = await exchange(token, binding);
  const outcome = await takeAnswer(answer, 'JiGuang', { boundTo: binding?.to });
  if (outcome === 'refused') goOnWithCode(answer.errorMsg || failure);
}

function goOnWithCode(why: string) {
  showToastWidget(why);
  emiter.emit('show_phone_code');
}

function exchange(loginToken: string, binding?: Binding) {
  if (!binding) return loginAction.doLoginWithJiguangVerify(loginToken);
  const { JIGUANG } = GetPhoneMethod;
  return binding.to === 'Apple'
    ? loginAction.doAppleLoginPhoneBind(binding.unionId, JIGUANG, { loginToken })
    : loginAction.doWechatPhoneBind(binding.unionId, JIGUANG, { loginToken });
}

/** The token is a secret: neither the log nor the statistics get it. */
function reportToken({ code, message }: CarrierLogin) {
  const [errocode, errmsg] = code === TOKEN ? ['0', ''] : [String(code), message];
  const { layout } = UserConfigManager.instance;
  maidianApi.upload('login_callback_quickresult', 'action', { errocode, errmsg, layout });
  Logger.info(`code: ${code}, message: ${errmsg}`);
}
