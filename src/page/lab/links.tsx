import { useState } from 'react';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { settings } from '#/config/settings';
import { router } from '#/features/links/router';
import { enter } from './home';
import { Ways } from './ways';

const webPage = (path: string, more = '') => `web_page?link=${encodeURIComponent(settings.web.service + path)}${more}`;

const links: Record<string, string> = {
  网页和应用: webPage('/sandbox/web/bridge', '&title=网页和应用'),
  全屏的活动: webPage('/innerapp/invite-user/index.html', '&mode=full_screen'),
  充值: 'charge',
  钱包: 'wallet',
  一位用户: 'user_data_page?user_id=100001',
  一条动态: 'dynamics/detail?feed_id=7300&user_id=100001',
  消息页: 'index?primary_tab=social',
  随机直播间: 'live_room/random/enter',
  真心配对: 'match_page',
  小程序: 'launch_wechat_mini_program?user_name=gh_1&path=/pages/index',
  还没有的页面: 'tomorrow',
};

const name = new URLSearchParams(globalThis.location?.search).get('as') ?? '陈默';

/** Has a link wait while somebody logs in: his home page opens it. */
export default function LinksLab() {
  const [typed, setTyped] = useState('quelvar://com.tesmar.morva/');
  const follow = (uri: string) => {
    router.setOuterUri(uri);
    void enter(name);
  };
  const ways = Object.fromEntries(
    Object.entries(links).map(([name, path]) => [name, () => follow(`quelvar://com.tesmar.morva/${path}`)]),
  );
  return (
    <Ways ways={ways}>
      <Input size={14} value={typed} onChangeText={setTyped} onSubmitEditing={() => follow(typed)} style={s.typed} />
    </Ways>
  );
}

const s = sheet({
  typed: {
    height: 52,
    paddingHorizontal: 18,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
