import { Fetcher, sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { nav } from '#/base/navigation';
import { replyCache } from '#/control/message/reply_cache';
import { riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender, parseGender } from '#/model/gender';
import type { AppleLoginModel, WeChatLoginModel } from '#/model/login';
import type { UserInfo } from '#/model/user';
import { untilOnline } from '#/platform/device/on_online';
import { UserChannel } from '#/plugins/user_channel/user_channel';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { getLogid, setRcUser } from './session';
import { setZegoUser } from './streaming_sdk';

type LoginModel = WeChatLoginModel | AppleLoginModel;

/** By what somebody logs in. */
export type LoginFrom = 'Wechat' | 'Phone' | 'JiGuang' | 'Apple';

/** With a phone number, the configuration comes before the question of where the user goes. */
const endings: Record<LoginFrom, { source: string; way?: string }> = {
  Phone: { source: 'login_with_phone_code', way: 'test' },
  JiGuang: { source: 'login_with_one_click', way: 'quicklogin' },
  Wechat: { source: 'login_with_wechat' },
  Apple: { source: 'login_with_apple' },
};

export interface Options {
  /** The account of another firm to which the phone number was bound on the way. */
  boundTo?: 'Wechat' | 'Apple';
  /** Opens another page than the home page; true if it did. */
  detour?: () => boolean;
}

/**
 * Every way to log in ends here, and so does a recovered account: it finds out who it is, keeps him for the next
 * start, and opens the home page, or the registration for somebody without a gender. False where nobody came in.
 */
export async function finishLogin(from: LoginFrom, login: LoginModel, { boundTo, detour }: Options = {}) {
  const { source, way } = endings[from];
  const user = await ownerOf(login, source);
  if (Dadavav.instance.currentLogonUser) return false; // another login was faster
  if (!user) {
    showToastWidget('获取用户信息失败，请重试');
    return false;
  }
  Dadavav.instance.currentLogonUser = user;
  riskControlManager.init(user.id); // what a login that he gave up has told is about another account
  keepRisk(login);
  Fetcher.sessionInvalidHandled = false;
  if (way) maidianApi.upload('login_successful', 'click', { layout: 'C', way }, { realTime: true });
  UserChannel.setUid(String(user.id));
  void replyCache.init();
  await setLastLogonUser(user);
  if (way) await getLogid();
  if (!Dadavav.instance.isStill(user)) return false;

  if (user.gender === Gender.unknown) {
    nav.reset('/register_sex_select', profileOf(boundTo ?? from, login));
    return true;
  }
  void setZegoUser(user);
  if (detour?.()) return true;
  void setRcUser(user);
  if (!way) await getLogid();
  if (!Dadavav.instance.isStill(user)) return false;
  nav.reset('/index');
  return true;
}

/** What the server holds against the account, told with the login. */
export function keepRisk({ riskData, uid }: LoginModel) {
  if (riskData) sources.setRisk(riskData, riskData.uid ?? uid ?? 0);
}

/** In milliseconds. Most phones that lose their network have one again by then. */
const PATIENCE = 5000;

/** Asks twice, the second time over a network that is back: the code by which he has logged in is spent. */
async function ownerOf({ session, rcToken }: LoginModel, source: string): Promise<UserInfo | undefined> {
  if (!session) return;
  const parts = { guardFlag: 1, guardListFlag: 1, weeklyGiftRankFlag: 1 };
  const ask = () => userAction.doGetCurrentUserInfo(session, source, parts);
  const user = (await ask()) ?? (await untilOnline(PATIENCE).then(ask));
  return user && Object.assign(user, { session, rcToken });
}

/** What the registration page is to know already. */
function profileOf(from: LoginFrom, { nick, age, gender, portrait }: LoginModel) {
  if (from === 'Apple') return { source: 'apple' };
  return from === 'Wechat' ? { nick, age, gender: parseGender(gender), avatar: portrait, source: 'wechat' } : {};
}
