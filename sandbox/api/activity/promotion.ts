import { refuse } from '../../refusal';
import { type Answers, type Ask, beside } from '../answers';

const CHANNELS = ['wechat_friend', 'wechat_friend_circle'];
/** What a promoter gets for a share, in yuan, and what for both. */
const [FOR_ONE, FOR_BOTH] = [2, 5];
/** Once a day, until the year 2100. */
const ANNOUNCEMENT = {
  ...{ id: 1, pic_url: '/sandbox/scene/pop-window.png', jump_url: '' },
  ...{ count: 1, display_type: 1, start_time: 0, end_time: 4_102_444_800 },
};

/** Promoters, pop windows, sharing and the lottery. */
export const promotionAnswers: Answers = {
  /** Users who have shared the app today are promoters; with the lever "promoter" all are. */
  'GET /api/user/promotion/user_check': (ask) => {
    const isPromoter = ask.world.config.has('promoter') || [0, 1].some((source) => sharesOf(ask, source).some(Boolean));
    if (!isPromoter) throw refuse(1951, '你还不是推广员');
  },
  'GET /api/user/promotion/task_list': (ask) => {
    const [friend, circle] = sharesOf(ask, 0);
    const task = (name: string, value: number, isDone?: boolean) => ({
      ...{ name, value, status: isDone ? 1 : 0 },
      ...{ jump_uri: 'quelvar://com.tesmar.morva/invite', is_flag: value === FOR_BOTH ? 1 : 0 },
    });
    return [
      task('分享给好友', FOR_ONE, friend),
      task('分享到朋友圈', FOR_ONE, circle),
      task('完成全部分享', FOR_BOTH, friend && circle),
    ];
  },

  /** There is one if it was set with the lever "config". */
  'GET /api/config/pop_window': ({ world }) => {
    const lever = world.config.get('pop_window');
    return { pop_window: lever ? [{ ...ANNOUNCEMENT, ...lever }] : [] };
  },

  'GET /api/user/active/get_share_status': (ask) => {
    const [friend, circle] = sharesOf(ask, ask.params.int('share_source'));
    return {
      share_wechat_friend: friend ? 1 : 0,
      share_wechat_friend_circle: circle ? 1 : 0,
      share_red_bag_flag: friend || circle ? 1 : 0,
    };
  },
  'POST /api/user/active/user_daliy_share': ({ me, params, world }) => {
    const type = params.text('share_type');
    if (!CHANNELS.includes(type)) throw refuse(400, '参数错误：share_type');
    const reward = world.rewards.share(me.id, `${type} ${params.int('share_source')}`);
    return beside({ err_msg: reward ? `分享成功，获得${reward}钻石` : '分享成功' }, { reward });
  },

  /** For men, who pay. */
  'GET /api/user/activity/recharge_lottery/show': ({ user }) => ({ show: user?.gender === 2 ? 1 : 0 }),
};

/** Whether the user has shared with a friend, and with all friends, today. */
const sharesOf = ({ me, world }: Ask, source: number) =>
  CHANNELS.map((channel) => world.rewards.has(me.id, `${channel} ${source}`));
