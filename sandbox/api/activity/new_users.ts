/*
 * Tells the app what newcomers are offered: free gifts to send, a bag to buy, and rewards for
 * turns on a mic. The state of gifts and bags lives in `world.newcomerGifts`, which most handlers
 * only translate into the fields that the app expects. Turns are counted, not measured: two of
 * them are told as 1200 seconds, and as 6 yuan, since the reward includes the next one.
 */
import { Kind } from '../../im/messages';
import { giftOf } from '../../world/gifts';
import { YUAN } from '../../world/money';
import { isNewMan, ROSE } from '../../world/newcomer_gifts';
import { isNewHere, timeOf } from '../../world/person';
import type { Answers } from '../answers';
import { personOf } from '../people';
import { checkHeard } from '../user/messages';

/** Seconds after the registration in which the bag of gifts is offered. */
const OFFER = 3 * 86_400;
/** The reward for a turn on a mic in yuan, and the usual length of a turn in seconds. */
const [FOR_A_TURN, A_TURN] = [2, 600];

/** What new users get. */
export const newUserAnswers: Answers = {
  'POST /api/user/activity/newbie/welfare_gift/send': (ask) => {
    const { me, params, world } = ask;
    const to = personOf(world, params.int('to_uid'));
    // Comes before the gift is given, so that a refusal here leaves the sender's number of gifts
    // as it was.
    checkHeard(ask, Kind.Private, to.id);
    world.newcomerGifts.give(me.id, to);
    // The rose's own price is replaced by the worth of one yuan in coins. The order matters:
    // spread last, the gift would bring its own price back.
    return { gift: { ...giftOf(ROSE), price: YUAN.coin } }; // what the woman gets for an answer
  },

  'GET /api/user/activity/newbie/welfare_gift/surplus': ({ me, params, world }) => {
    // An unknown user is no error here: `can_send` is then 0, and the number of gifts left is told
    // all the same.
    const to = world.people.get(params.int('to_uid'));
    const { newcomerGifts: gifts } = world;
    return { gift_num: gifts.left(me.id), can_send: to && gifts.canGive(me.id, to) ? 1 : 0 };
  },

  'GET /api/user/activity/newbie/welfare_gift/qualification': ({ user }) => ({
    qualification: user && isNewMan(user) ? 1 : 0,
  }),

  'GET /api/user/activity/newbie/welfare_gift/enter_msg_tab': ({ me, world }) => ({
    num: world.newcomerGifts.grant(me),
  }),

  'GET /api/user/activity/newbie/welfare_gift/gift_status': ({ me, params, world }) => ({
    status: world.newcomerGifts.stateOf(me.id, params.int('target_uid')),
  }),

  'GET /api/user/activity/newbie/welfare_gift/query_reward': ({ me, world }) => {
    // The app gets both numbers: all gifts received, and those among them that were answered.
    const { all, answered } = world.newcomerGifts.received(me.id);
    return { receive_num: all, reward_num: answered };
  },

  /** An A/B test: without it, new men get free gifts instead of tasks. */
  'GET /api/user/task/is_new_test_b': ({ me, world }) => ({
    onoff: isNewMan(me) ? 1 : 0,
    bg_url: '/sandbox/poster/tasks.png',
    jump_uri: 'quelvar://com.tesmar.morva/task_center',
    ...world.config.get('is_new_test_b'),
  }),

  'GET /api/user/activity/newusergiftbag/infos': ({ me, world }) => {
    // The offer ends with the purchase, or as soon as the user no longer counts as a new man. The
    // app then gets nothing but the 0.
    if (!isNewMan(me) || world.newcomerGifts.bagsBought.has(me.id)) return { need_trigger: 0 };
    // The times are in milliseconds, the answer in seconds. For a user who registered 100,000
    // seconds ago, 259,200 - 100,000 = 159,200 seconds remain.
    const seconds = Math.floor((Date.now() - timeOf(me.register_time)) / 1000);
    const poster = (name: string) => `/sandbox/poster/${name}.png`;
    const content = (description: string, icon: string) => ({ description, pic_url: `/sandbox/icon/${icon}.png` });
    return {
      need_trigger: 1,
      background_pic_url: poster('bag'),
      success_background_pic_url: poster('bag-bought'),
      remaining_seconds: OFFER - seconds,
      bag_header: { description: '仅限注册三天内购买一次', pic_url: poster('bag-title') },
      bag_contents: [
        content('60钻石', 'gem-stone'),
        content('上麦卡x1', 'studio-microphone'),
        content('玫瑰x1', 'rose'),
        content('7天进场特效', 'rocket'),
      ],
      bag_bottom: [
        { description: '6元立即领取', pic_url: poster('bag-button') },
        { description: '限购1次', pic_url: poster('bag-tag') },
      ],
      gift_contents: [{ ...giftOf(ROSE), description: '送给红娘，请她多为你介绍' }],
      count_down_string: '限时优惠',
    };
  },

  'GET /api/user/activity/cute_new/sign': ({ me }) => ({ cute_flag: isNewHere(me) }),

  'GET /api/room/live/get_user_three_link_time': ({ me, world }) => ({
    three_link_time: world.rooms.turns.by(me.id).length * A_TURN,
  }),
  /** Counts her next turn on a mic, too. */
  'POST /api/user/activity/love_fund/reward_list': ({ me, world }) => ({
    reward_total: (world.rooms.turns.by(me.id).length + 1) * FOR_A_TURN,
  }),
};
