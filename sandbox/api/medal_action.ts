/*
 * Answers which medals a user has, derived from the level alone.
 */
import type { Answers } from './answers';
import { personOf } from './people';

const MEDALS = ['sunflower', 'rose', 'four-leaf-clover', 'gem-stone', 'crown'];
const LEVELS_EACH = 8;

export const medalAnswers: Answers = {
  /** One for every few levels; the last one is worn. */
  'GET /api/user/activity/medal_list': ({ params, world }) => {
    const { level } = personOf(world, params.int('to_uid')).level_info;
    // Level 20 gives floor(20 / 8) = 2, so sunflower and rose; below 8 the list is empty.
    const list = MEDALS.slice(0, Math.floor(level / LEVELS_EACH)).map((name) => ({ url: `/sandbox/icon/${name}.png` }));
    return { medal_num: list.length, list, appoint_medal_url: list.at(-1)?.url ?? '' };
  },
};
