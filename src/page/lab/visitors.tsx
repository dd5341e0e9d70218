import { nav, type PlainPage } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import IndexBlindDatePage from '#/page/marriage_cards/card_tab';
import { enter } from './home';
import { Ways } from './ways';

const name = new URLSearchParams(globalThis.location?.search).get('as') ?? '苏念';

const open = (page: PlainPage) => async () => {
  await enter(name);
  void nav.push(page);
};

/** Logs somebody in, who looks at pages to which no other page leads yet. */
export default function VisitorsLab() {
  return (
    <Ways
      ways={{
        最近访客: open('/social_visitor'),
        喜欢我的征婚卡: open('/blind_like_me'),
        搜索好友: open('/contact_search_page'),
        专属交友用户: open('/chat_make_friends'),
        创建相亲吧: async () => {
          await enter(name);
          void nav.push('/blind_date_bar/create', { source_page: 'create' });
        },
        我的征婚卡: async () => {
          await enter(name);
          const user = Dadavav.instance.currentLogonUser;
          if (user) void nav.push('/blind_date_my_card_b', { user });
        },
        征婚卡的标签页: async () => {
          await enter(name);
          void nav.pushView(<IndexBlindDatePage />);
        },
      }}
    />
  );
}
