import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

const config = DorvZTConfigManager.instance;
const user = UserConfigManager.instance;

const acts: Record<string, () => unknown> = {
  登录: async () => {
    const request = { method: 'POST', body: '{"name":"陈默"}' };
    const answer = await (await fetch(`${settings.server}/sandbox/login`, request)).json();
    Dadavav.instance.currentLogonUser = UserInfo.fromJson(answer.user);
  },
  登录前: () => config.loadDynConfigBeforeLogon(),
  首页前: () => config.loadDynConfigBeforeIndex(),
  首页后: () => config.loadDynConfigAfterIndex(),
  用户: () => user.doGetCurrentUserConfig(),
  挂件: () => duvArurConfig.getConfig(),
  退出: () => {
    config.reset();
    duvArurConfig.clearAllDuvarurConfig();
    Dadavav.instance.currentLogonUser = undefined;
  },
  网络诊断: () => void nav.push('network_diagnose'),
};

/** What the configuration tells, and where the app takes it in. */
export default function ConfigLab() {
  const [part, setPart] = useState('');
  const [, setLast] = useState({});
  const { userConfigModel, profitHidden } = user;
  const values = Object.entries({ ...config, ...duvArurConfig, userConfigModel, profitHidden });
  return (
    <View style={s.page}>
      <View style={s.acts}>
        {Object.entries(acts).map(([name, act]) => (
          <Tap key={name} style={s.act} onPress={async () => setLast({ done: await act() })}>
            <Txt size={14} color={colors.accent}>
              {name}
            </Txt>
          </Tap>
        ))}
      </View>
      <View style={s.search}>
        <Input value={part} onChangeText={setPart} placeholder="名称" />
      </View>
      <ScrollView contentContainerStyle={s.values}>
        {values
          .filter(([name]) => name.toLowerCase().includes(part.toLowerCase()))
          .map(([name, value]) => (
            <View key={name} style={s.value}>
              <Txt size={12} color={colors.muted}>
                {name}
              </Txt>
              <Txt size={12} color={colors.ink} lines={3} style={s.json}>
                {JSON.stringify(value) ?? '—'}
              </Txt>
            </View>
          ))}
      </ScrollView>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, paddingTop: 40, backgroundColor: colors.ground },
  acts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16 },
  act: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: 16, backgroundColor: 'rgba(255, 63, 116, 0.08)' },
  search: { margin: 16, paddingHorizontal: 14, paddingVertical: 10, borderRadius: 20, backgroundColor: colors.card },
  values: { paddingHorizontal: 16, paddingBottom: 40, gap: 6 },
  value: {
    flexDirection: 'row',
    gap: 12,
    padding: 10,
    borderRadius: 12,
    justifyContent: 'space-between',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  json: { flex: 1, minWidth: 0, textAlign: 'right' },
});
