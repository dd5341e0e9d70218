/*
 * Answers the requests about exclusive memberships, which tie a user to a matchmaker for a time.
 * The lists start from the running memberships, filtered by one side or the other, cut into a page
 * and then joined with the compact records of the people. Plans and orders first make sure that
 * the other side really is a matchmaker. An order only carries the purchase along as a callback.
 */
import { refuse } from '../refusal';
import { type Membership, planOf, plans } from '../world/memberships';
import { dayOf } from '../world/person';
import { type Answers, type Ask, page } from './answers';
import { payRequest } from './pay_request';
import { basesOf, personOf } from './people';

/** Memberships a month, and what a matchmaker gets for them in yuan. */
const STAGES = [
  [1, 50],
  [5, 300],
  [10, 800],
  [30, 3000],
] as const;

/** Exclusive memberships. */
export const privateVipAnswers: Answers = {
  'POST /api/vip/matchmaker_vip_uid_page': (ask) => ({ list: pageOf(ask, membersOf(ask)).map(({ uid }) => uid) }),

  'POST /api/vip/matchmaker_vip_page': (ask) => {
    // The map keeps the order of the page, and by its keys each record finds its membership again
    // for the expiry.
    const members = new Map(pageOf(ask, membersOf(ask)).map((one) => [one.uid, one]));
    return {
      list: basesOf(ask.world, members.keys(), ({ id, alinestatus, last_login_time }) => ({
        is_online: alinestatus === 0,
        activity_time: last_login_time,
        activity_flag: dayOf(last_login_time) === dayOf() ? '今日活跃' : '',
        expire: inSeconds(members.get(id)?.until),
      })),
    };
  },

  'POST /api/vip/user_vip_page': (ask) => {
    // The same list seen from the user's side, so here the map is keyed by matchmaker.
    const own = ask.world.memberships.running().filter(({ uid }) => uid === ask.me.id);
    const matchmakers = new Map(pageOf(ask, own).map((one) => [one.matchmaker, one]));
    return { list: basesOf(ask.world, matchmakers.keys(), ({ id }) => relation(matchmakers.get(id))) };
  },

  'GET /api/vip/vip_order_num': ({ me, world }) => {
    // With 7 sold the next stage is 10, so 3 are lacking and the reward is 300. With none sold, 1
    // is lacking and the reward is 0. From 30 on there is no next stage, `next` falls back to
    // `num`, and 0 are lacking.
    const num = world.memberships.soldThisMonth(me.id);
    const next = STAGES.find(([least]) => least > num)?.[0] ?? num;
    const reward = STAGES.findLast(([least]) => least <= num)?.[1] ?? 0;
    return { num, next_num: next - num, reward, date: '次月5日' };
  },

  'POST /api/vip/matchmaker_check': ({ params, world }) => ({
    permission: personOf(world, params.int('matchmaker')).role === 1,
  }),

  'POST /api/vip/account': ({ params, world }) => {
    const matchmaker = personOf(world, params.int('matchmaker'));
    // `personOf` has already refused unknown ids, so there is a record to take.
    const [base] = basesOf(world, [matchmaker.id]);
    return { ...base, ...relation(world.memberships.find(matchmaker.id, params.int('user_id'))) };
  },

  'POST /api/vip/get_pay_info': (ask) => {
    // Called for its refusal alone; the plans are the same for every matchmaker.
    checkMatchmaker(ask);
    const list = plans.map(({ id, price, days, title, turns, minutes }) => ({
      ...{ charge_id: id, price, day: days, desc: title },
      ...{ link: turns, duration: minutes },
    }));
    return { list };
  },

  /** The membership begins when it is paid. */
  'POST /api/vip/create_order': (ask) => {
    const { me, params, world } = ask;
    const matchmaker = checkMatchmaker(ask);
    const plan = planOf(params.int('charge_id'));
    const title = `${matchmaker.nick}的${plan.title}`;
    // Plans are priced in yuan, but `payRequest` takes fen: 50 becomes 5000.
    return payRequest(ask, title, plan.price * 100, () => world.memberships.buy(matchmaker.id, me.id, plan));
  },
};

/**
 * Refuses an unknown id with 1002 and a user of another role with 1902.
 */
function checkMatchmaker({ params, world }: Ask) {
  const person = personOf(world, params.int('matchmaker'));
  if (person.role !== 1) throw refuse(1902, '该用户还不能开通专属会员');
  return person;
}

const membersOf = ({ me, world }: Ask) => world.memberships.running().filter(({ matchmaker }) => matchmaker === me.id);

const pageOf = ({ params }: Ask, list: Membership[]) => {
  const size = params.int('page_size', 20);
  // Pages count from 1 here: page 2 with 20 each starts at 20.
  return page(list, (params.int('page_index', 1) - 1) * size, size).items;
};

/**
 * Without a membership it still gives every field, as false and zeros.
 */
const relation = (membership?: Membership) => ({
  exist: Boolean(membership),
  expire: inSeconds(membership?.until),
  duration: membership?.minutes ?? 0,
  num: membership?.turns ?? 0,
});

/**
 * The default turns a missing time into 0.
 */
const inSeconds = (ms = 0) => Math.floor(ms / 1000);
