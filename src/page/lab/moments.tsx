import { dynamicAction } from '#/api/dynamic_action';
import { nav, toPage } from '#/base/navigation';
import { momentsOf } from '#/model/moment';
import { UserInfo } from '#/model/user';
import DynamicPage from '#/page/moments/older/feed_page';
import { enter } from './home';
import { Ways } from './ways';

const name = new URLSearchParams(globalThis.location?.search).get('as') ?? '苏念';

/** The pages of before, to which nothing else leads. */
const older = {
  从前的动态页: async () => {
    await enter(name);
    void nav.pushView(<DynamicPage />);
  },
  从前的动态详情: async () => {
    await enter(name);
    const [moment] = (await dynamicAction.doGetIndexTimeline(0, '', 0, 0, 0, 0)).read(momentsOf) ?? [];
    if (moment) void nav.push('/dynamics/detail', { dynamic_info: moment });
  },
  从前的选话题: async () => {
    await enter(name);
    void nav.push('/dynamics/edit');
    void nav.push('/dynamics/topic_select');
  },
};

const inside = (open: () => unknown) => async () => {
  await enter(name);
  open();
};

/** Logs somebody in, who comes upon moments over his home page. */
export default function MomentsLab() {
  return (
    <Ways
      ways={{
        下班路上: inside(() => nav.push('/near_action_page', { type: 1, topicCode: '5', topicName: '下班路上' })),
        牵手成功: inside(() => nav.push('/near_action_page', { type: 1, topicCode: '6', topicName: '牵手成功' })),
        杭州: inside(() => nav.push('/near_action_page', { type: 2, locationName: '浙江·杭州' })),
        动态通知: inside(toPage('/dynamics/notice')),
        全部: inside(toPage('/near_action_page')),
        发布动态: inside(toPage('/dynamics/edit')),
        苏念的动态: inside(() =>
          nav.push('/user_dynamics_page', { target_userinfo: new UserInfo({ id: 100021, nick: '苏念' }) }),
        ),
        ...older,
      }}
    />
  );
}
