import { Fetcher, sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { nav } from '#/base/navigation';
import { replyCache } from '#/control/im/reply_cache';
import { Gender } from '#/model/gender';
import type { AppleLoginModel, WeChatLoginModel } from '#/model/login';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { UserChannel } from '#/utils/user_channel';
import { getLogid, isLoggedIn, setRcUser, setZegoUser } from './session';

export type LoginModel = WeChatLoginModel | AppleLoginModel;

/** How somebody came in. The configuration is there before the question of where he goes, or only before the home page. */
const ways = {
  phone: { source: 'login_with_phone_code', mark: 'test', configFirst: true },
  carrier: { source: 'login_with_one_click', mark: 'quicklogin', configFirst: true },
  wechat: { source: 'login_with_wechat', mark: undefined, configFirst: false },
  apple: { source: 'login_with_apple', mark: undefined, configFirst: false },
};

export type LoginWay = keyof typeof ways;

interface Options {
  /** What the registration page is to know already. */
  profile?: object;
  /** Opens another page than the home page; true if it did. */
  detour?: () => boolean;
}

/**
 * Every way to log in ends here, and so does a recovered account: it finds out who it is, keeps him for the next
 * start, and opens the home page, or the registration for somebody without a gender. False where nobody came in.
 */
export async function finishLogin(way: LoginWay, login: LoginModel, { profile = {}, detour }: Options = {}) {
  const { source, mark, configFirst } = ways[way];
  keepRisk(login);
  const user = await ownerOf(login, source);
  if (!user) {
    showToastWidget('获取用户信息失败，请重试');
    return false;
  }
  Dadavav.instance.currentLogonUser = user;
  Fetcher.sessionInvalidHandled = false;
  if (mark) maidianApi.upload('login_successful', 'click', { layout: 'C', way: mark }, { realTime: true });
  UserChannel.setUid(String(user.id));
  void replyCache.init();
  await setLastLogonUser(user);
  if (configFirst) await getLogid();
  if (!isLoggedIn(user)) return false;

  if (user.gender === Gender.unknown) {
    nav.reset('/register_sex_select', profile);
    return true;
  }
  void setZegoUser(user);
  if (detour?.()) return true;
  void setRcUser(user);
  if (!configFirst) await getLogid();
  if (!isLoggedIn(user)) return false;
  nav.reset('/index');
  return true;
}

/** What the server holds against the account, told with the login. */
export function keepRisk({ riskData, uid }: LoginModel) {
  if (riskData) sources.setRisk(riskData, riskData.uid ?? uid ?? 0);
}

async function ownerOf({ session, rcToken }: LoginModel, source: string): Promise<UserInfo | undefined> {
  if (!session) return;
  const parts = { guardFlag: 1, guardListFlag: 1, weeklyGiftRankFlag: 1 };
  const user = await userAction.doGetCurrentUserInfo(session, source, parts);
  return user && Object.assign(user, { session, rcToken });
}
