import { Fetcher, sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { nav } from '#/base/navigation';
import { replyCache } from '#/control/message/reply_cache';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender, parseGender } from '#/model/gender';
import type { AppleLoginModel, WeChatLoginModel } from '#/model/login';
import { UserChannel } from '#/plugins/user_channel/user_channel';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { getLogid } from './login_config';
import { setZegoUser } from './streaming_sdk';

type LoginModel = WeChatLoginModel | AppleLoginModel;

/** By what the user logs in. */
export type LoginFrom = 'Wechat' | 'Phone' | 'JiGuang' | 'Apple';

/** `source` tells the server why the user's record is asked for. `way` tells the statistics of a login by phone number. */
const endings: Record<LoginFrom, { source: string; way?: string }> = {
  Phone: { source: 'login_with_phone_code', way: 'test' },
  JiGuang: { source: 'login_with_one_click', way: 'quicklogin' },
  Wechat: { source: 'login_with_wechat' },
  Apple: { source: 'login_with_apple' },
};

export interface LoginOptions {
  /** The account of another firm to which the phone number was bound on the way. */
  boundTo?: 'Wechat' | 'Apple';
  /** Opens another page than the home page; true if it did. */
  detour?: () => boolean;
}

/**
 * Every way to log in ends here, and so does a recovered account: gets the user's record, keeps it for the next start,
 * and opens the home page, or the registration for a user without a gender. False if the server gives no record.
 */
export async function finishLogin(from: LoginFrom, login: LoginModel, { boundTo, detour }: LoginOptions = {}) {
  const { source, way } = endings[from];
  const isByPhone = from === 'Phone' || from === 'JiGuang';
  const user = await userOf(login, source);
  if (!user) {
    showToastWidget('获取用户信息失败，请重试');
    return false;
  }
  Dadavav.instance.currentLogonUser = user;
  keepRisk(login);
  Fetcher.sessionInvalidHandled = false;
  if (isByPhone) maidianApi.upload('login_successful', 'click', { layout: 'C', way }, { realTime: true });
  UserChannel.setUid(String(user.id));
  void replyCache.init();
  await setLastLogonUser(user);
  if (isByPhone) await getLogid(); // also for users who still have to register

  if (user.gender === Gender.unknown) {
    nav.reset('/register_sex_select', profileOf(boundTo ?? from, login));
    return true;
  }
  void setZegoUser(user);
  if (detour?.()) return true;
  void setRcUser(user);
  if (!isByPhone) await getLogid();
  nav.reset('/index');
  return true;
}

/** Keeps the account's risk, which comes with a login. */
export function keepRisk({ riskData, uid }: LoginModel) {
  if (riskData) sources.setRisk(riskData, riskData.uid ?? uid ?? 0);
}

async function userOf({ session, rcToken }: LoginModel, source: string) {
  if (!session) return;
  const parts = { guardFlag: 1, guardListFlag: 1, weeklyGiftRankFlag: 1 };
  const user = await userAction.doGetCurrentUserInfo(session, source, parts);
  return user && Object.assign(user, { session, rcToken });
}

/** What the registration page can fill in. */
function profileOf(from: LoginFrom, { nick, age, gender, portrait }: LoginModel) {
  if (from === 'Apple') return { source: 'apple' };
  return from === 'Wechat' ? { nick, age, gender: parseGender(gender), avatar: portrait, source: 'wechat' } : {};
}
