import { after } from './after';
import { Ctrl, tellRoom } from './room_messages';
import { perRoom, type Room } from './rooms';
import type { World } from './world';

const THINKING = 3000;
/** Time from both answers to the open room. */
const OPENS = 1000;
/** How long a request is valid. */
const PATIENCE = 30_000;
const [WOMAN, MAN] = [1, 2];

/** Who has agreed to the last request for a date. Until the room is open, both can take it back. */
const agreed = perRoom(() => ({ since: 0, uids: new Set<number>() }));
/** The person whom each user wants to take along. */
const invited = perRoom(() => new Map<number, number>());

/** Handles requests to leave a live room as two. Sample guests agree, sample hosts refuse. */
export function onDateMessage(
  world: World,
  room: Room,
  from: number,
  ctrl: number,
  extra: Record<string, unknown> = {},
) {
  if (ctrl === Ctrl.DateAsked) ask(world, room, from);
  if (ctrl === Ctrl.DateAnswered) answer(world, room, from, extra.action_type === 1);
  if (ctrl === Ctrl.TakenAlong) beTaken(world, room, from, Number(extra.carry_user_id));
  if (ctrl === Ctrl.TakenAlongAnswered && extra.action_type !== 1) invited(room).delete(from);
}

function ask(world: World, room: Room, from: number) {
  const date = agreed(room);
  Object.assign(date, { since: Date.now(), uids: new Set([from]) });
  for (const seat of [WOMAN, MAN]) {
    const uid = room.seats.get(seat);
    if (!uid || uid === from || world.life.isUser(uid)) continue;
    after(THINKING, () => {
      if (room.seats.get(seat) !== uid || !date.uids.size || world.life.isUser(uid)) return;
      tellRoom(world, room, Ctrl.DateAnswered, { action_type: 1 }, { from: uid });
      answer(world, room, uid, true);
    });
  }
}

function answer(world: World, room: Room, from: number, isYes: boolean) {
  const date = agreed(room);
  if (!isYes || Date.now() - date.since > PATIENCE) return date.uids.clear();
  date.uids.add(from);
  const [woman = 0, man = 0] = [WOMAN, MAN].map((seat) => room.seats.get(seat));
  const isAgreed = () => date.uids.has(woman) && date.uids.has(man);
  if (isAgreed()) go(world, woman, man, () => isAgreed() && date.uids.delete(man));
}

function beTaken(world: World, room: Room, from: number, uid: number) {
  if (world.life.isUser(uid) || !room.seats.size) return;
  const isFree = uid !== room.owner;
  const isWanted = () => invited(room).get(from) === uid;
  invited(room).set(from, uid);
  after(THINKING, () => {
    if (world.life.isUser(uid) || !isWanted()) return;
    const about = { to_uids: [from, room.owner], action_type: isFree ? 1 : 0 };
    tellRoom(world, room, Ctrl.TakenAlongAnswered, about, { from: uid });
    if (!isFree) return;
    const isWoman = world.people.get(uid)?.gender === 1;
    const [woman, man] = isWoman ? [uid, from] : [from, uid];
    go(world, woman, man, isWanted, 'carry_to_company');
  });
}

/** Opens the room for a sample woman. Users' apps do it themselves. */
function go(world: World, woman: number, man: number, isWanted: () => boolean, startWay = '') {
  const [host, guest] = [world.people.get(woman), world.people.get(man)];
  if (!host || !guest || world.life.isUser(woman)) return;
  after(OPENS, () => isWanted() && world.calls.start(host, guest, 0, startWay));
}
