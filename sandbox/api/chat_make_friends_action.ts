/*
 * Lets matchmakers greet users for pay, one at a time or a page at once, and shows the tasks and
 * income that follow. Tasks, allowance and income are kept in world.paidGreetings. lastPages ties
 * two requests together: recommended_list notes the page it gave, and batch_hi greets the people
 * on it. Switching the feature and both ways of greeting pass through matchmaker(), which refuses
 * other roles before anything changes.
 */
import { refuse } from '../refusal';
import { PROPOSED, stages, type Task, turnsOf } from '../world/paid_greetings';
import { type Answers, type Ask, page } from './answers';
import { personOf, usersOf } from './people';

const PAGE = 6;

/** Paid greetings of matchmakers. */
export const chatMakeFriendsAnswers: Answers = {
  'GET /api/redbag/paysayhi/activity': () => {
    // The answer has room for two stages, so "stages" needs at least two entries, and further ones
    // are ignored.
    const [first_stage, second_stage] = stages.map(({ gift, round }) => ({
      ...{ gift_id: gift.id, gift_name: gift.name, gift_price: gift.price, gift_icon: gift.icon, round },
    }));
    return { title: '聊聊交友', enable: 1, coin_icon: '/sandbox/icon/coin.png', first_stage, second_stage };
  },

  'GET /api/redbag/paysayhi/switch_state': ({ me, world }) => ({
    state: world.paidGreetings.isOpen(me.id) ? 1 : 0,
    cd_state: 0,
    count: 0,
    cd_time: 0,
    has_count: world.paidGreetings.hasMore(me.id),
    income: world.paidGreetings.today(me.id).income,
  }),

  'POST /api/redbag/paysayhi/toggle_switch_state': (ask) =>
    ask.world.paidGreetings.turn(matchmaker(ask).id, ask.params.int('state') === 1),

  'GET /api/redbag/paysayhi/task_list': (ask) => ({
    list: ask.world.paidGreetings.of(ask.me.id).map((task) => taskRecord(ask, task)),
  }),

  'GET /api/redbag/paysayhi/task_info': (ask) => {
    const task = ask.world.paidGreetings.with(ask.me.id, ask.params.int('uid'));
    return task ? taskRecord(ask, task) : {};
  },

  'POST /api/redbag/paysayhi/recommended_list': (ask) => {
    // This also notes the page for batch_hi, so reading the list has a side effect.
    const { start, list } = proposed(ask, ask.params.int('start'));
    const now = Date.now();
    return {
      list: usersOf(ask, list, (uid) => {
        // Without a record a user counts as offline since time 0, which makes offline_time the
        // whole of "now".
        const { alinestatus = 1, last_login_time = 0 } = ask.world.people.get(uid) ?? {};
        // Spreading undefined adds nothing, so "is_sayhi" is absent, not 0, for users without a
        // task. The maximum keeps offline_time from going below zero when the last login lies
        // ahead of "now".
        return {
          is_online: alinestatus === 0,
          offline_time: Math.max(0, now - last_login_time),
          ...(ask.world.paidGreetings.with(ask.me.id, uid) && { is_sayhi: 1 }),
        };
      }),
      start,
      locale: 0,
      start_local: 0,
      sayhi_count: ask.world.paidGreetings.greetingsLeft(ask.me.id),
    };
  },

  'POST /api/redbag/paysayhi/hi': (ask) => {
    const { params, world } = ask;
    const me = matchmaker(ask);
    world.paidGreetings.greet(me.id, personOf(world, params.int('uid')).id);
    // Read after greeting, so that the number already includes this one.
    return { remain_count: world.paidGreetings.greetingsLeft(me.id) };
  },

  /** Those on the page that was told last. */
  'POST /api/redbag/paysayhi/batch_hi': (ask) => {
    const { world } = ask;
    const me = matchmaker(ask);
    // Users with a task are taken out before the cut, so they use up none of the allowance. Of a
    // page of six with one already greeted and three greetings left, the first three of the other
    // five are greeted. If no page was told yet, nobody is.
    const shown = (lastPages.get(me.id) ?? []).filter((uid) => !world.paidGreetings.with(me.id, uid));
    // The allowance is read once, before the loop, and bounds the whole batch.
    const uids = shown.slice(0, world.paidGreetings.greetingsLeft(me.id));
    for (const uid of uids) world.paidGreetings.greet(me.id, uid);
    const of = (gender: number) => uids.filter((uid) => world.people.get(uid)?.gender === gender);
    return { uids, male_uids: of(2), female_uids: of(1) };
  },
};

/**
 * The last page told to each user, by user id. It lives in this module's memory and not in the
 * world, so it is gone after a restart, and each new page replaces the one before.
 */
const lastPages = new Map<number, number[]>();

/** Begins anew after the last. */
function proposed({ me, world }: Ask, from: number) {
  const all = world.guests.map(({ id }) => id).filter((uid) => uid !== me.id);
  const { items: list, hasMore } = page(all, from, PAGE);
  lastPages.set(me.id, list);
  // With 8 users, start 0 gives six and a next start of 6; start 6 gives the last two and a next
  // start of 0.
  return { list, start: hasMore ? from + PAGE : 0 };
}

function matchmaker({ me }: Ask) {
  if (me.role !== 1) throw refuse(3009, '仅红娘或月老可参与');
  return me;
}

function taskRecord({ me, world }: Ask, task: Task) {
  // "said" counts by speaker: the entry under the other user's id is what was received, the one
  // under the user's own id what was sent. Someone who has said nothing has no entry and counts as
  // 0.
  const { id, uid, total, until, said, isProposed } = task;
  return {
    ...{ id, uid, total, complete: turnsOf(task), expire_at: until },
    receive_count: said.get(uid) ?? 0,
    send_count: said.get(me.id) ?? 0,
    income_today: Math.floor(world.paidGreetings.today(me.id).income),
    task_income: isProposed ? PROPOSED.yuan : 0,
    avatar_round: 3,
  };
}
