import { ScrollView } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showCustomLocationGuideDialogPop } from '#/components/dialog/location_guide';
import { settings } from '#/config/settings';
import { finishLogin } from '#/control/login/finish_login';
import { AppStateUtil } from '#/control/start/app_state_util';
import { Gender } from '#/model/gender';
import { WeChatLoginModel } from '#/model/login';

const NEWCOMER = '新人';
const asked = new URLSearchParams(globalThis.location?.search).get('as');
const people = new Set([...(asked ? [asked] : []), '陈默', '苏念', '红娘云姐', NEWCOMER]);

/** The way to the home page without the landing page. `?as=林小鹿` adds somebody. */
export default function HomeLab() {
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      {[...people].map((name) => (
        <Way key={name} name={name} onPress={() => enter(name)} />
      ))}
      <Way name="位置权限" onPress={showCustomLocationGuideDialogPop} />
      <Way name="喜欢谁" onPress={() => nav.push('/register_sex_select', { fill_step: 2, gender: Gender.male })} />
    </ScrollView>
  );
}

const Way = ({ name, onPress }: { name: string; onPress: () => void }) => (
  <Tap sinks style={s.row} onPress={onPress}>
    <Txt size={16} color={colors.ink}>
      {name}
    </Txt>
  </Tap>
);

export async function enter(name: string) {
  const body = JSON.stringify(name === NEWCOMER ? { name: `新人${Date.now() % 100_000}`, new: 1 } : { name });
  const { session, rc_token } = await (
    await fetch(`${settings.server}/sandbox/login`, { method: 'POST', body })
  ).json();
  await AppStateUtil.init();
  await finishLogin('Phone', WeChatLoginModel.fromJson({ session, rc_token }));
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 20, paddingTop: 60, gap: 12 },
  row: {
    height: 56,
    paddingHorizontal: 18,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: colors.paper,
    boxShadow: shadows.card,
  },
});
