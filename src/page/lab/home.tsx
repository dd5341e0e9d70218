import { ScrollView } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { getLogid } from '#/control/login/session';
import { AppStateUtil } from '#/control/start/app_state_util';
import { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { setLastLogonUser } from '#/utils/prefs/logon_user';

const people = ['陈默', '苏念', '红娘云姐'];

/** The way to the home page without the landing page. */
export default function HomeLab() {
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      {people.map((name) => (
        <Tap key={name} sinks style={s.row} onPress={() => enter(name)}>
          <Txt size={16} color={colors.ink}>
            {name}
          </Txt>
        </Tap>
      ))}
    </ScrollView>
  );
}

async function enter(name: string) {
  const answer = await fetch(`${settings.server}/sandbox/login`, { method: 'POST', body: JSON.stringify({ name }) });
  const { user } = await answer.json();
  await AppStateUtil.init();
  Dadavav.instance.currentLogonUser = UserInfo.fromJson(user);
  await setLastLogonUser(Dadavav.instance.currentLogonUser);
  await getLogid();
  nav.reset('/index');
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
