/*
 * Carries companion calls from ringing to the shared room, and keeps the record of past ones. One
 * request places, answers and ends calls, depending on "op_type"; others poll for a ringing call,
 * open the room and join it. All state is in world.calls, except when the user last looked at past
 * calls, which is in world.looks. The history sets that moment, and the count of missed calls
 * starts from it.
 */
import { refuse } from '../refusal';
import { Action, CALLERS, type Call } from '../world/calls';
import { roomRecord, userRecord } from '../world/records';
import { streamOf } from '../world/rooms';
import type { Answers } from './answers';
import { personOf } from './people';

/** The page of past calls, which shows all; the list of conversations shows the last. */
const HISTORY = 2;

/** Companion calls. */
export const companyAnswers: Answers = {
  'POST /api/play/company/call': ({ me, params, world }) => {
    const action = params.int('op_type');
    const id = params.int('company_record_id');
    // A new call has no id yet, so this branch ignores "company_record_id" and returns the one
    // that later requests need, as text.
    if (action === Action.Call) {
      const call = world.calls.call(me, personOf(world, params.int('receiver')));
      return { company_record_id: String(call.id) };
    }
    // Every other action ends the call, and is passed on so that end() can tell them apart.
    if (action === Action.Answer) world.calls.answer(me.id, id);
    else world.calls.end(me.id, id, action);
  },

  'POST /api/play/company/start': ({ me, params, world }) => {
    const guest = personOf(world, params.int('company_uid'));
    // The room has to exist before the guest's stream can be named, as streamOf() takes both.
    const room = world.calls.start(me, guest, params.int('company_record_id'), params.text('start_way'));
    const company_user = { ...userRecord(world, guest, me), stream_id: streamOf(room, guest.id) };
    return { room: roomRecord(world, room, me), company_user };
  },

  'POST /api/play/company/join': ({ me, params, world }) => world.calls.join(me, params.text('live_id')),

  'POST /api/play/company/calling': ({ me, world }) => {
    const call = world.calls.ringing(me.id);
    // When nothing rings, the answer carries no data, which is the usual case for a client that
    // polls.
    return call && { company_record_id: String(call.id), caller: userRecord(world, call.caller, me) };
  },

  /** Experienced matchmakers. */
  'POST /api/play/company/whitelist': ({ params, world }) => {
    const { role, role_level } = personOf(world, params.int('check_uid'));
    // Number() turns a missing level into NaN, and NaN > 1 is false, so a matchmaker without a
    // level does not pass. Level 2 is the lowest whole one that does.
    return { check_ret: role === 1 && Number(role_level) > 1 };
  },

  /** "page_tag" is the last call of the page before, so that new ones move nothing. */
  'POST /api/play/company/calls_list': ({ me, params, world }) => {
    const before = params.int('page_tag') || Number.POSITIVE_INFINITY;
    // With finished calls 9, 7 and 4 and a page size of 2, the first page holds 9 and 7 and
    // returns "7"; the next takes ids below 7 and gets 4. This relies on of() listing the newest
    // call first. A "page_tag" of 0 sets no limit.
    const older = world.calls.of(me.id).filter(({ id, state }) => id < before && state === 'over');
    const calls = older.slice(0, params.int('page_size', 20));
    // Only the history page marks calls as seen. The list of conversations uses the same request
    // and must not clear the count of missed calls.
    if (params.int('position') === HISTORY) world.looks.look(me.id, 'calls');
    return {
      list: calls.map((call) => world.calls.record(call, me.id)),
      hasmore: older.length > calls.length ? 1 : 0,
      page_tag: String(calls.at(-1)?.id ?? ''),
    };
  },

  'POST /api/play/company/call/noread': ({ me, world }) => {
    const seen = world.looks.last(me.id, 'calls');
    // Only calls to this user count, and only once they are over, so one that still rings is not
    // missed yet. A refused call was noticed and is left out.
    const isMissed = ({ receiver, outcome, state, time }: Call) =>
      receiver.id === me.id && state === 'over' && outcome !== 'refused' && time > seen;
    return { total: world.calls.of(me.id).filter(isMissed).length };
  },

  'POST /api/play/company/privacy_setting': ({ me, params, world }) => {
    const choice = params.int('select_index');
    if (params.text('op_type') === 'set') {
      // Options are numbered from 1. A choice of 0 looks at index -1, finds nothing and is refused
      // like one past the end.
      if (!CALLERS[choice - 1]) throw refuse(400, '没有这个选项');
      world.calls.choices.set(me.id, choice);
    }
    // Read after the change, so the answer already shows a new choice. The default of 1 is only
    // shown, never stored: users who were called and have not chosen keep getting "need_guide".
    const chosen = world.calls.choices.get(me.id);
    const wasCalled = world.calls.of(me.id).some(({ receiver }) => receiver.id === me.id);
    return { need_guide: wasCalled && !chosen, select_list: CALLERS, select_index: chosen ?? 1 };
  },
};
