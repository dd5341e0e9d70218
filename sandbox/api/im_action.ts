/*
 * Answers calls about hidden chat partners and decides whether a video call may go ahead. Ids from
 * the request become people through personOf, and the verdict on a call is a number drawn from
 * blocks, rooms, follows and money in the shared world.
 */
import { MINUTE_PRICE } from '../world/calls';
import { isCertified } from '../world/person';
import { seatOf } from '../world/rooms';
import type { Person, World } from '../world/world';
import { type Answers, always } from './answers';
import { isHidden } from './friend_action';
import { personOf } from './people';

export const imAnswers: Answers = {
  'POST /api/user/message/mget_hide_user': ({ me, params, world }) => ({
    hide_user: Object.fromEntries(params.ids('uid_l').map((uid) => [uid, isHidden(world, me.id, uid) ? 1 : 0])),
  }),

  'POST /api/user/message/rem_hide_user': ({ me, params, world }) => {
    world.unhidden.set(me.id, personOf(world, params.int('t_uid')).id);
  },

  'POST /api/play/company/call/check': ({ me, params, world }) => ({
    checkres: objectionTo(world, me, personOf(world, params.int('other')), params.int('is_receiver') === 1),
  }),

  'POST /api/report/upload_exception': always(),
};

/** What stands against a video call, 0 for nothing. `objections` in the app's call_conditions.ts names the numbers. */
function objectionTo(world: World, me: Person, other: Person, isReceiver: boolean): number {
  const { blocks, calls, follows, money, rooms } = world;
  const room = rooms.with(other.id);
  // The first match wins, so the order ranks the reasons: two users who block each other get 6,
  // not 7.
  if (blocks.has(me.id, other.id)) return 6;
  if (blocks.has(other.id, me.id)) return 7;
  if (me.gender === other.gender) return 8;
  if (!isCertified(me)) return 3;
  // A seat doesn't count while these two are already in a call together.
  const isOnMic = !!room && seatOf(room, other.id) !== undefined && !calls.together(me.id, other.id);
  if (isOnMic && !isReceiver) return room.kind === 'ROOM_COMPANY' ? 4 : 5;
  const [mine, theirs] = [follows.has(me.id, other.id), follows.has(other.id, me.id)];
  // Follows must be mutual to start a call: 10 if just the caller follows, 11 if just the other
  // does, 12 if neither.
  if (!isReceiver && !(mine && theirs)) return mine ? 10 : theirs ? 11 : 12;
  return me.gender === 2 && money.of(me.id, 'diamond').num < MINUTE_PRICE ? 1 : 0;
}
