import { refuse } from '../refusal';
import { YUAN } from '../world/money';
import { PrivateCtrl, tellUser } from '../world/private_messages';
import { diamonds } from '../world/prompts';
import { roomRecord } from '../world/records';
import { REWARDS } from '../world/sign_ins';
import type { Person, World } from '../world/world';
import type { Answers } from './answers';
import { SIGNED, SIGNED_AND_RENEWED } from './vip_action';

export const taskAnswers: Answers = {
  'GET /api/user/sign/task': ({ me, world }) => {
    const { days, done } = world.signIns.of(me.id);
    const { vipShop } = world;
    return {
      sign_task: REWARDS.map((reward_num, i) => ({
        day: i + 1,
        name: `第${i + 1}天`,
        icon: '/sandbox/icon/gem-stone.png',
        icon_medium: '/sandbox/icon/gem-stone.png',
        icon_large: i === REWARDS.length - 1 ? '/sandbox/icon/crown.png' : '/sandbox/icon/gem-stone.png',
        reward_name: '钻石',
        reward_unit: '颗',
        desc: `签到得${reward_num}颗钻石`,
        reward_num,
        reward_type: 'diamond',
        status: i < days ? 2 : i === days && !done ? 1 : 0,
      })),
      sign_info: { last_day: days, seq_days: days, total_days: days },
      allowed: !done,
      signed: done,
      completed: days === REWARDS.length,
      finished: days === REWARDS.length,
      sign_day: days,
      vip_reward: {
        auto_renew_status: vipShop.renewing.has(me.id) ? 1 : 0,
        reward_status: world.signIns.rewardOf(me.id),
        prepay_params: { auto_renew: 1, charge_id: vipShop.plans(me.id, 'svip', true)[0]?.id, type: 'svip' },
      },
    };
  },

  /** Matchmakers have tasks of their own instead. */
  'POST /api/user/task/sign/task': ({ me, world }) => {
    const { days, done } = world.signIns.of(me.id);
    return {
      signed: done,
      allowed: !done && !me.role,
      completed: days === REWARDS.length,
      finished: days === REWARDS.length,
    };
  },

  /** Today's diamonds. */
  'POST /api/user/task/sign/action': ({ me, world }) => {
    const reward = world.signIns.sign(me.id);
    world.money.earn(me.id, 'diamond', reward, '签到奖励');
    const task = { task_type: 'sign', task_name: '签到', task_status: 1, jump_text: '知道了' };
    const task_reward_list = [diamonds(reward, world.signIns.of(me.id).days)];
    tellUser(world, me.id, PrivateCtrl.TaskFinished, { ...task, task_type: 'daily', task_reward_list });
    return { ...task, reward_num: reward, task_reward_list };
  },

  'POST /api/user/task/window_confirm': () => {},

  /** What seven days in a row bring. */
  'POST /api/user/sign/get_reward': ({ me, params, world }) => {
    const renews = params.int('auto_renew') === 1;
    if (renews && !world.vipShop.renewing.has(me.id)) throw refuse(1503, '请先开通自动续费');
    if (!world.signIns.claim(me.id)) throw refuse(1502, '没有可以领取的奖励');
    const days = renews ? SIGNED_AND_RENEWED : SIGNED;
    world.vipShop.extend(me, 'vip', days);
    return { reward_num: days };
  },

  'POST /api/user/task/tab': ({ me, world }) => {
    const growing = tasksOf(world, me);
    const finished = growing.filter(({ status }) => status).length;
    return {
      income: '0',
      growing_done: finished === growing.length ? 1 : 0,
      growing_list: growing,
      grow_list: [],
      daily_list: [],
      reflect_money: (world.money.of(me.id, 'gold').num / YUAN.gold).toFixed(2),
      has_task_finished: finished,
    };
  },

  /** A random room that anybody can enter. */
  'POST /api/room/randommatcher': ({ me, world }) => {
    const rooms = world.rooms.all('LIVE').filter(({ owner }) => owner !== me.id);
    const room = rooms[Math.floor(Math.random() * rooms.length)];
    return room ? [roomRecord(world, room, me)] : [];
  },
};

function tasksOf(world: World, me: Person) {
  const task = (id: number, name: string, jump_uri: string, count: number, target_count = 1) => ({
    ...{ id, name, jump_uri, count: Math.min(count, target_count), target_count },
    ...{ icon: '/sandbox/icon/wrapped-gift.png', desc: '', jump: '去完成', url: '' },
    status: count >= target_count ? 1 : 0,
    reward: [{ reward_type: 'diamond', reward_num: '5', reward_title: '钻石' }],
  });
  return [
    task(1, '上传头像', '/edit', me.default_portrait ? 0 : 1),
    task(2, '填写兴趣与职业', '/edit', me.profession ? 1 : 0),
    task(3, '关注3位心动的人', '/index', world.follows.by(me.id).length, 3),
    task(4, '发布一条动态', '/feed', world.moments.list(({ uid }) => uid === me.id).length),
  ];
}
