import { PrivateCtrl, tellUser } from '../world/private_messages';
import type { Answers } from './answers';
import { personOf } from './people';

const HIDDEN = 10;

export const nobleAnswers: Answers = {
  /** Until when a rank is held. */
  'GET /api/noble/tab': ({ me, params, world }) => {
    const noble = params.int('noble');
    return { noble_info: { [noble]: { etime: world.vipShop.nobleUntil(me.id, noble) } } };
  },

  /** What the user hides from others. */
  'GET /api/noble/get_hide': ({ params, world }) => personOf(world, params.int('uid')).hide_info,

  'POST /api/noble/hide': ({ me, params, world }) => {
    const told = ['hide_invite_pop', 'hide_guard'].filter((key) => params.has(key));
    const changed = Object.fromEntries(told.map((key) => [key, params.int(key)]));
    me.hide_info = { ...(me.hide_info as object), ...changed };
    tellUser(world, me.id, PrivateCtrl.UserDataChanged, { changed_type: HIDDEN }); // it may have been a web page that asked
  },
};
