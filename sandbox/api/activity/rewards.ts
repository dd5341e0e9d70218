/*
 * Answers with the rankings of live rooms and with the rewards that users can earn in them. Both
 * billboards take their numbers from `rankIn`, which picks the kind of ranking. The red packets
 * are kept in `world.rewards`, while the rewards for broadcasting and for staying in a private
 * room are worked out anew for each request, from the room, the coins earned and the turns on the
 * mic.
 */
import { angelRankOf } from '../../world/angel_games';
import { liveRankOf } from '../../world/live_ranks';
import { dayOf, timeOf } from '../../world/person';
import { type Answers, type Ask, beside, page } from '../answers';
import { personOf } from '../people';

/** "optype" that asks for the rewards of a room's host instead of the user's own. */
const OF_A_ROOM = 4;
/** "type" of a billboard: what counts in a game of angels. */
const OF_GAME = 2;
/** The reward in yuan for a man who stays so many minutes in a private room. */
const STAYING = { reward: 2, minutes: 10 };
/** Minutes of broadcasting and coins a day, and the red packet for it in yuan. */
const SKY = [
  [30, 100, 2],
  [120, 1000, 8],
  [240, 5000, 30],
] as const;

/** Billboards of live rooms, red packets and rewards. */
export const rewardAnswers: Answers = {
  'POST /api/user/activity/live_billboard': (ask) => {
    const { total, guards } = rankIn(ask, ask.params.int('uid'));
    // Only the guards are cut into pages. The total belongs to the whole ranking and is the same
    // on each page.
    const { items, hasMore } = page(guards, ask.params.int('start'), ask.params.int('size', 15));
    return beside({ has_more: hasMore, total_diamond: total }, items);
  },

  'POST /api/user/activity/live_billboard_list': (ask) =>
    ask.params.ids('uids').map((link_uid) => {
      // The room and the type come from the same request for each host, so one request can't mix
      // rooms or kinds of ranking.
      const { total, guards } = rankIn(ask, link_uid);
      return { link_uid, total_diamond: total, list: guards.slice(0, 3) };
    }),

  'GET /api/redbag/take_part_in': ({ me, world }) => world.rewards.catchRedPacket(me),

  'GET /api/redbag/reward_center': ({ me, world }) => {
    // Users without a role get empty lists, and thus 0 for both sums below.
    const tasks = me.role ? world.rewards.tasksOf(me.id) : [];
    const waiting = me.role ? world.rewards.waitingFor(me.id) : [];
    const yuan = (some: typeof tasks) => some.reduce((all, { reward }) => all + reward, 0);
    return {
      list: tasks.map(({ id, title, desc, reward, isDone, more }) => ({
        ...{ task_id: id, title, name: title, desc, reward: `${reward}元`, object_reward: reward },
        ...{ icon: '/sandbox/icon/red-envelope.png', jump_type: 1, jump_target: 'heavenly_red_packet' },
        ...{ progress: 1, process: isDone ? 1 : 0, recall_url: '/api/redbag/claim' },
        ...more?.(),
      })),
      today_get: yuan(waiting),
      totle_reward: yuan(tasks),
    };
  },

  /** The path that comes with the tasks. */
  'GET /api/redbag/claim': ({ me, params, world }) =>
    world.rewards.claim(me.id, params.int('task_id'), params.int('reward_type')),

  'POST /api/user/activity/sky_down_reward': (ask) => {
    const { params, world } = ask;
    // All that follows is about this user, who with "optype" 4 is the host asked about and not the
    // one who asks.
    const { id } = params.int('optype') === OF_A_ROOM ? personOf(world, params.int('uid')) : ask.me;
    const room = world.rooms.with(id);
    // Only the owner of a room collects minutes; a guest in it has 0. Begun minutes don't count:
    // 119 seconds are 1.
    const minutes = room?.owner === id ? Math.floor((Date.now() - room.startedAt) / 60_000) : 0;
    // Counts from midnight. Each step of `SKY` needs both its minutes and its coins: with 150
    // minutes and 600 coins the first is reached, the second is not, and shows 120 of 120 minutes
    // and 600 of 1000 coins.
    const coins = world.money.earned(id, 'coin', timeOf(`${dayOf()} 00:00:00`));
    return {
      progress: room?.owner === id ? 1 : 0,
      etime: Math.floor(timeOf(`${dayOf()} 23:59:59`) / 1000),
      reward_unit: '元',
      reward: SKY.at(-1)?.[2],
      list: SKY.map(([time, income, reward]) => ({
        process: minutes >= time && coins >= income ? 2 : 1,
        reward: String(reward),
        contion: [
          { title: '今日直播时长', process: Math.min(minutes, time), contion: time, unit: '分钟' },
          { title: '今日收益', process: Math.min(coins, income), contion: income, unit: '' },
        ],
      })),
    };
  },

  'POST /api/redbag/get_private_endtime': ({ params, world }) => {
    const room = world.rooms.live(params.text('live_id'));
    const guest = params.int('male_id');
    // The reward is for a guest who sits in a live room. Otherwise the app gets zeros instead of
    // an error.
    if (!room || ![...room.seats.values()].includes(guest)) return { reward: 0, link_duration: 0, end_time: 0 };
    // The start of his turn with this host, in milliseconds. A turn begun at second 1000 ends its
    // ten minutes at second 1600.
    const since = world.rooms.turns.time(guest, room.owner);
    const { minutes, reward } = STAYING;
    return { reward, link_duration: minutes * 60, end_time: Math.floor(since / 1000) + minutes * 60 };
  },
};

/**
 * Without a live room it falls back to the live ranking, whatever the type, so `liveRankOf` has to
 * cope with a missing room; `angelRankOf` gets one in every case.
 */
function rankIn({ params, world }: Ask, uid: number) {
  const room = world.rooms.live(params.text('live_id'));
  return room && params.int('type') === OF_GAME ? angelRankOf(world, room, uid) : liveRankOf(world, room, uid);
}
