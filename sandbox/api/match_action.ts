/*
 * Answers the requests around anonymous matching by passing the caller's id to `world.matches`,
 * which holds the pool and the matches between pairs of users. Both match lists read the same
 * matches and divide them by `unlocked`, so a match leaves the first list for the second once it
 * is unlocked. Confirming looks the other user up first and fails with 1002 for an unknown id;
 * declining, ending and unlocking hand over the id as it came.
 */
import { progressOf } from '../world/matches';
import { greetings, tasteQuestions } from '../world/small_talk';
import { type Answers, always } from './answers';
import { personOf } from './people';

/** Anonymous matching. */
export const matchAnswers: Answers = {
  'GET /api/recommend/join_pool': ({ me, world }) => void world.matches.pool.add(me.id),
  'GET /api/recommend/pop_pool': ({ me, world }) => void world.matches.pool.delete(me.id),

  'GET /api/recommend/fast_talk_match': ({ me, world }) => world.matches.seek(me.id),

  'GET /api/recommend/query_fast_talk_times': ({ me, world }) => ({
    times: world.matches.left(me.id),
    match_in: world.matches.pool.size + world.guests.filter(({ alinestatus }) => !alinestatus).length,
    match_suc: world.matches.unlockedToday.length,
  }),

  'POST /api/recommend/fast_talk_confirm': ({ me, params, world }) =>
    world.matches.confirm(me.id, personOf(world, params.int('to_uid')).id),
  'POST /api/recommend/fast_talk_refuse': ({ me, params, world }) => world.matches.decline(me.id, params.int('to_uid')),
  'POST /api/recommend/user/match/cancel': ({ me, params, world }) => world.matches.end(me.id, params.int('to_uid')),
  'POST /api/recommend/user/match/unlock': ({ me, params, world }) => world.matches.unlock(me.id, params.int('to_uid')),

  'GET /api/recommend/user/match/list': ({ me, world }) => ({
    list: world.matches
      .of(me.id)
      .filter(({ unlocked }) => !unlocked)
      .map((match) => ({
        uid: match.pair.find((uid) => uid !== me.id),
        proc_num: progressOf(match),
        create_time: Math.floor(match.since / 1000),
        status: match.seeker === me.id ? 2 : 1,
        match_value: match.value,
      })),
  }),

  'GET /api/recommend/user/match/unlock/list': ({ me, world }) => ({
    list: world.matches
      .of(me.id)
      .flatMap(({ pair, unlocked }) => (unlocked ? pair.filter((uid) => uid !== me.id) : [])),
  }),

  'GET /api/recommend/fast/match/questions': always({ list: tasteQuestions }),

  'GET /api/recommend/greet/random/list': () => {
    // Starts at a random greeting and takes five. The list is doubled so that the slice can run
    // past the end: with 12 greetings and a start at 10 it gives 10, 11, 0, 1 and 2.
    const from = Math.floor(Math.random() * greetings.length);
    const some = [...greetings, ...greetings].slice(from, from + 5);
    return { list: some.map((text) => ({ text })) };
  },
};
