import type { Answers } from './answers';
import { personOf } from './people';

const DAY = 86_400;

export const nobleAnswers: Answers = {
  /** Until when a rank is held. */
  'GET /api/noble/tab': ({ params }) => ({
    noble_info: { [params.int('noble')]: { etime: Math.floor(Date.now() / 1000) + 30 * DAY } },
  }),

  /** What somebody hides from others. */
  'GET /api/noble/get_hide': ({ params, world }) => personOf(world, params.int('uid')).hide_info,

  'POST /api/noble/hide': ({ me, params }) => {
    me.hide_info = { ...(me.hide_info as object), hide_invite_pop: params.int('hide_invite_pop') };
  },
};
