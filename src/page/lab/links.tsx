import { useState } from 'react';
import { ScrollView } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { router } from '#/control/links/router';
import { enter } from './home';

const webPage = (path: string, more = '') => `web_page?link=${encodeURIComponent(settings.web.service + path)}${more}`;

const links: Record<string, string> = {
  网页和应用: webPage('/sandbox/web/bridge', '&title=网页和应用'),
  全屏的活动: webPage('/innerapp/invite-user/index.html', '&mode=full_screen'),
  一位用户: 'user_data_page?user_id=100001',
  消息页: 'index?primary_tab=social',
  随机直播间: 'live_room/random/enter',
  小程序: 'launch_wechat_mini_program?user_name=gh_1&path=/pages/index',
  还没有的页面: 'tomorrow',
};

/** Has a link wait while somebody logs in: his home page opens it. */
export default function LinksLab() {
  const [typed, setTyped] = useState('quelvar://com.tesmar.morva/');
  const follow = (uri: string) => {
    router.setOuterUri(uri);
    void enter('陈默');
  };
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <Input size={14} value={typed} onChangeText={setTyped} onSubmitEditing={() => follow(typed)} style={s.row} />
      {Object.entries(links).map(([name, path]) => (
        <Tap key={name} sinks style={s.row} onPress={() => follow(`quelvar://com.tesmar.morva/${path}`)}>
          <Txt size={16} color={colors.ink}>
            {name}
          </Txt>
        </Tap>
      ))}
    </ScrollView>
  );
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
