import { settings } from '#/config/settings';
import { untilDone } from '#/control/until_told';
import { finishLogin } from '#/features/login/finish_login';
import { thisLogin } from '#/features/login/this_login';
import { AppStateUtil } from '#/features/start/app_state_util';
import { WeChatLoginModel } from '#/model/login';
import { PrefX } from '#/utils/pref_x';
import { Ways } from './ways';

const NEWCOMER = '新人';
const asked = new URLSearchParams(globalThis.location?.search).get('as');
/** Whom the address names. */
export const askedUser = asked ?? '陈默';
const people = new Set([...(asked ? [asked] : []), '陈默', '苏念', '红娘云姐', NEWCOMER]);

/** Logs in without the landing page. `?as=林小鹿` adds a user to the list. */
export default function HomeLab() {
  return <Ways ways={Object.fromEntries([...people].map((name) => [name, () => enter(name)]))} />;
}

/** Opens the home page of `askedUser`, and then something over it. */
export const enterAsAsked = (open: () => unknown) => async () => {
  await enter(askedUser);
  await open();
};

/** Logs a user in. */
export async function enter(name: string) {
  const body = JSON.stringify(name === NEWCOMER ? { name: `新人${Date.now() % 100_000}`, new: 1 } : { name });
  const { session, rc_token } = await (
    await fetch(`${settings.server}/sandbox/login`, { method: 'POST', body })
  ).json();
  PrefX.setBool('privacy', true); // what an iPhone asks first of all
  await AppStateUtil.init();
  const login = WeChatLoginModel.fromJson({ session, rc_token });
  await untilDone(thisLogin(), () => finishLogin('Phone', login)); // who follows needs a user
}
