import { nav } from '#/base/navigation';
import { settings } from '#/config/settings';
import { untilDone } from '#/control/until_told';
import { finishLogin } from '#/features/login/finish_login';
import { thisLogin } from '#/features/login/this_login';
import { AppStateUtil } from '#/features/start/app_state_util';
import { showCustomLocationGuideDialogPop } from '#/features/whom_to_meet/location_guide';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { WeChatLoginModel } from '#/model/login';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';
import { readEach } from '#/utils/read_each';
import { Ways } from './ways';

const NEWCOMER = '新人';
const asked = new URLSearchParams(globalThis.location?.search).get('as');
const people = new Set([...(asked ? [asked] : []), '陈默', '苏念', '红娘云姐', NEWCOMER]);

/** The way to the home page without the landing page. `?as=林小鹿` adds somebody. */
export default function HomeLab() {
  return (
    <Ways
      ways={{
        ...Object.fromEntries([...people].map((name) => [name, () => enter(name)])),
        位置权限: showCustomLocationGuideDialogPop,
        喜欢谁: () => nav.push('/register_sex_select', { fill_step: 2, gender: Gender.male }),
        认识谁: async () => {
          await enter(asked ?? '陈默');
          nav.reset('/register_sex_select', { fill_step: 3, gender: Dadavav.instance.currentLogonUser?.gender });
        },
        上传头像: () => nav.push('/login/upload_avatar'),
        优质红娘: async () => {
          const { data } = await (await fetch(`${settings.server}/sandbox/users?count=5`)).json();
          void nav.push('/introduce_page', { mode: 'host', data_list: readEach(data.list, UserInfo) });
        },
      }}
    />
  );
}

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
