import { loginAction } from '#/api/login_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { hasWechat } from '#/features/wechat/has_wechat';
import { WeChatLoginModel } from '#/model/login';
import { randomHex } from '#/platform/random_hex';
import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { announceLogin } from './announce_login';
import { finishLogin, keepRisk } from './finish_login';
import { explainRefusal } from './login_answer';

declare module '#/base/events' {
  interface AppEvents {
    /** The account of WeChat with this union id needs a phone number. */
    show_phone_bind: string;
  }
}

const NO_PHONE = 1;
const HAS_PHONE = 2;

export async function wechatLogin() {
  const code = await askWechat();
  if (code) await announceLogin(logIn(code));
}

async function logIn(code: string) {
  const answer = await loginAction.doLoginWithWechat(code);
  const login = answer.read((data) => WeChatLoginModel.fromJson(data));
  if (!login) {
    if (!explainRefusal(answer, 'Wechat')) toastFailure(answer);
  } else if (login.wxStatus === NO_PHONE) {
    keepRisk(login);
    emiter.emit('show_phone_bind', login.unionId);
  } else if (login.wxStatus === HAS_PHONE) {
    await finishLogin('Wechat', login);
  }
}

/** Has WeChat confirm who the user is: gives a code for the server. Without one, the user has read why. */
export async function askWechat(): Promise<string | undefined> {
  if (!(await hasWechat())) return;
  const state = randomHex(16); // so that no other answer is taken for this one
  const code = await new Promise<string | undefined>((done) => {
    const end = wechat.onAnswer((answer) => {
      if (answer.kind !== 'auth' || answer.state !== state) return;
      end();
      done(answer.errCode === 0 ? answer.code : undefined);
    });
    void wechat.auth(state);
  });
  if (!code) showToastWidget('微信授权失败');
  return code;
}
