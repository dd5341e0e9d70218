/*
 * Lets a room's managers choose its topic and background, lets users follow a host, and seats
 * people on the mic. Each choice is stored on the room first and announced afterwards. The follow
 * requests exist under two paths with the same handlers. takeSlot() and leaveSlot() are exported
 * and expect their caller to have found the room.
 */
import { refuse } from '../refusal';
import { applicantsOf, queue } from '../world/applicants';
import { backgrounds, choiceOf, topics } from '../world/karaoke_choices';
import { invitedOf, mayBeSeated, tellChatRoom } from '../world/karaoke_rooms';
import { guestSeats, type Room } from '../world/rooms';
import type { Answers, Ask } from './answers';
import { personOf } from './people';
import { managedRoomOf, roomOf } from './room/wanted_room';

/** Chat rooms. What they share with auctions is answered there. */
export const chatRoomAnswers: Answers = {
  'POST /api/play/room/set_topic': (ask) => {
    const room = managedRoomOf(ask);
    // wanted() throws for an unknown id before the assignment happens, so the old topic stays and
    // nobody is told.
    choiceOf(room).topic = wanted(topics, ask.params.int('topic_id'));
    tellChatRoom(ask.world, room, 'topic');
  },

  'POST /api/play/room/set_bgimg': (ask) => {
    const room = managedRoomOf(ask);
    choiceOf(room).background = wanted(backgrounds, ask.params.int('bgimg_id'));
    tellChatRoom(ask.world, room, 'background');
  },

  'POST /api/room/is_follow': isFollowing,
  'POST /api/room/follow_room': follow,
  'POST /api/play/room/follow_relation': isFollowing,
  'POST /api/play/room/follow': follow,
};

/**
 * Returns the entry itself, not just its id, so the room holds the full topic or background.
 */
function wanted<T extends { id: number }>(choices: T[], id: number): T {
  const choice = choices.find((one) => one.id === id);
  if (!choice) throw refuse(1301, '该选项已下架');
  return choice;
}

function isFollowing(ask: Ask) {
  // Follows are kept against the owner's id, not the room's, so they hold for every room of the
  // same host.
  return { is_follow: ask.world.roomFollows.has(ask.me.id, roomOf(ask).owner) };
}

function follow(ask: Ask) {
  const { me, params, world } = ask;
  // Any "op" other than "add" ends the follow.
  world.roomFollows.set(me.id, roomOf(ask).owner, params.text('op') === 'add');
}

/** Seats a user in the wanted slot or, if it is taken, in the next free one. The first is the host's own. */
export function takeSlot({ me, params, world }: Ask, room: Room) {
  const person = personOf(world, params.int('uid'));
  const { id } = person;
  // The refusal differs by who asks: users seating themselves are told to apply first, others that
  // the person has not applied.
  if (!mayBeSeated(room, id, me.id)) throw refuse(1010, id === me.id ? '请先申请上麦' : 'TA还没有申请上麦');
  // With slot 3 wanted and 2, 3 and 5 free, the seats to try are 3, 2, 3, 5; the repeat does no
  // harm. Dropping 0 keeps guests off the host's seat and makes a missing slot mean the first free
  // one.
  const seats = id === room.owner ? [0] : [params.int('slot'), ...guestSeats(room)].filter(Boolean);
  // Only undefined means that no seat was found, so a result of 0 passes.
  if (world.rooms.sit(room, person, seats) === undefined) throw refuse(1006, '暂无空麦位');
  // Invitation and application end only after the person is seated. If no seat is free, both stay
  // for another try.
  invitedOf(room).delete(id);
  if (applicantsOf(room).has(id)) queue(world, room, id, false);
}

export const leaveSlot = ({ params, world }: Ask, room: Room) => world.rooms.stepDown(room, params.int('uid'));
