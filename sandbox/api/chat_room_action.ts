import { refuse } from '../refusal';
import { backgrounds, choiceOf, tellChatRoom, topics } from '../world/chat_rooms';
import { guestSeats, type Room } from '../world/rooms';
import type { Answers, Ask } from './answers';
import { personOf } from './people';
import { managedRoomOf, roomOf } from './room/wanted_room';

/** Chat rooms. What they share with auctions is answered there. */
export const chatRoomAnswers: Answers = {
  'POST /api/play/room/set_topic': (ask) => {
    const room = managedRoomOf(ask);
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

function wanted<T extends { id: number }>(choices: T[], id: number): T {
  const choice = choices.find((one) => one.id === id);
  if (!choice) throw refuse(1301, '该选项已下架');
  return choice;
}

function isFollowing(ask: Ask) {
  return { is_follow: ask.world.roomFollows.has(ask.me.id, roomOf(ask).owner) };
}

function follow(ask: Ask) {
  const { me, params, world } = ask;
  world.roomFollows.set(me.id, roomOf(ask).owner, params.text('op') === 'add');
}

/** Gives somebody the slot or, if it is taken, the next free one. The host's own is the first. */
export function takeSlot(ask: Ask, room: Room) {
  const person = personOf(ask.world, ask.params.int('uid'));
  const slot = ask.params.int('slot');
  if (person.id === room.owner) {
    room.audience.delete(person.id);
    room.seats.set(0, person.id);
  } else if (!ask.world.rooms.sit(room, person, [slot, ...guestSeats(room)].filter(Boolean)))
    throw refuse(1006, '暂无空麦位');
  tellChatRoom(ask.world, room, 'slots');
}

export function leaveSlot(ask: Ask, room: Room) {
  const uid = ask.params.int('uid');
  if (uid === room.owner) {
    room.seats.delete(0);
    room.audience.add(uid);
  } else ask.world.rooms.stepDown(room, uid);
  tellChatRoom(ask.world, room, 'slots');
}
