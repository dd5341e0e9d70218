import type { Answers } from './answers';
import { personOf } from './people';

export const nobleAnswers: Answers = {
  /** Until when a rank is held. */
  'GET /api/noble/tab': ({ me, params, world }) => {
    const noble = params.int('noble');
    return { noble_info: { [noble]: { etime: world.vipShop.nobleUntil(me.id, noble) } } };
  },

  /** What somebody hides from others. */
  'GET /api/noble/get_hide': ({ params, world }) => personOf(world, params.int('uid')).hide_info,

  'POST /api/noble/hide': ({ me, params }) => {
    me.hide_info = { ...(me.hide_info as object), hide_invite_pop: params.int('hide_invite_pop') };
  },
};
