/*
 * Keeps one contest per room, in which guests on seats are ranked by the diamonds they receive.
 * The shared state is two times: `start` is above 0 while a game runs, and `since` is where the
 * counting of gifts begins. Beginning a game sets both, and ending it clears `start` and moves
 * `since` on, whether the timer or a caller ends it. Rankings and levels aren't stored but worked
 * out from the seats and the live ranks for each message, so they depend on the two times at that
 * moment.
 */
import { after } from './after';
import { effectOf } from './effects';
import { liveRankOf } from './live_ranks';
import { Ctrl, tellRoom } from './room_messages';
import { perRoom, type Room, seatOf } from './rooms';
import type { World } from './world';

/** In milliseconds. */
const LENGTH = 10_800_000;
/** In diamonds, for angels of the first and second level. */
const LEVELS = [520, 1314];

/** `since`: gifts count from then on. */
const gameOf = perRoom((room) => ({ start: 0, since: room.startedAt }));

export const isPlaying = (room: Room) => gameOf(room).start > 0;

export function beginAngels(world: World, room: Room, left = LENGTH) {
  const game = gameOf(room);
  game.since = Date.now();
  moveAngels(world, room, left);
  tellRoom(world, room, Ctrl.AngelsBegin, clockOf(room));
}

/** Sets the time left, in milliseconds. A game that runs out brings no angels. */
export function moveAngels(world: World, room: Room, left: number) {
  // The start is shifted so that the full length counted from it ends after `left`. With 600,000
  // left it lies 10,200,000 in the past.
  const start = Date.now() + left - LENGTH;
  gameOf(room).start = start;
  // Timers aren't cancelled. One whose game was moved or ended finds another `start` and does
  // nothing.
  after(left, () => gameOf(room).start === start && !room.endedAt && endAngels(world, room, { isInTime: false }));
}

export function endAngels(world: World, room: Room, { isInTime = true } = {}) {
  // The angels must be picked before the state is reset, since levels are 0 once no game runs.
  const angels = isInTime ? guestsOf(world, room).filter(({ is_angel }) => is_angel) : [];
  const angel_list = angels.map(({ uid, current_level, guard_list: [first] }) => ({
    user_id: uid,
    user_angel_level: current_level,
    guard_info: { user_id: first?.uid ?? 0 },
  }));
  // With `since` renewed, the ranking sent below starts afresh, and gifts between games count from
  // here.
  Object.assign(gameOf(room), { start: 0, since: Date.now() });
  tellRoom(world, room, Ctrl.AngelsEnd, { angel_list });
  tellAngels(world, room);
}

/** Updates the ranking of an angel room after a gift. */
export function countForAngels(world: World, to: number) {
  const room = world.rooms.with(to);
  if (room?.kind === 'ANGEL' && seatOf(room, to) !== undefined) tellAngels(world, room);
}

/** Sends what each user on the mic has received. */
const tellAngels = (world: World, room: Room) =>
  tellRoom(world, room, Ctrl.GiftRank, { rank_list: guestsOf(world, room), owner: hostOf(world, room) });

export const angelInfo = (world: World, room: Room) => ({
  ...clockOf(room),
  receive_rank_list: guestsOf(world, room),
  owner: hostOf(world, room),
});

/** In seconds. */
const clockOf = (room: Room) => ({
  start_time: Math.floor(gameOf(room).start / 1000),
  count_down_number: LENGTH / 1000,
});

/** The guests by rank. */
const guestsOf = (world: World, room: Room) =>
  [...room.seats.values()]
    .filter((uid) => uid !== room.owner)
    .map((uid) => entryOf(world, room, uid))
    .sort((a, b) => b.received_diamond - a.received_diamond)
    .map((entry, i) => ({ ...entry, rank: i + 1 }));

const hostOf = (world: World, room: Room) => entryOf(world, room, room.owner);

function entryOf(world: World, room: Room, uid: number) {
  const { total, guards } = angelRankOf(world, room, uid);
  // A total of 600 passes only 520, which gives level 1, next level 2 and 714 still to go. At 1314
  // the next level stays 2 and the missing score is 0.
  const current_level = isPlaying(room) ? LEVELS.filter((diamond) => total >= diamond).length : 0;
  const { nick, portrait } = world.people.get(uid) ?? {};
  return {
    ...{ uid, nick, portrait, received_diamond: total, guard_list: guards.slice(0, 3), current_level },
    is_angel: current_level ? 1 : 0,
    next_level: Math.min(current_level + 1, LEVELS.length),
    next_level_score: Math.max(0, (LEVELS[current_level] ?? 0) - total),
  };
}

export const angelRankOf = (world: World, room: Room, uid: number) => liveRankOf(world, room, uid, gameOf(room).since);

/** What the remote configuration tells of the levels, and of the films that play for angels. */
export const angelLooks = {
  angel_room_optimize_config_key: {
    angel_icon_list: ['/sandbox/mark/angel-1.png', '/sandbox/mark/angel-2.png'],
    angel_rank_list_tips: '收到520钻石的礼物成为一级天使，收到1314钻石成为二级天使',
  },
  angel_room_enhance_effect: {
    v1_single: film('一级天使', 'shooting-star'),
    v1_double: film('一级天使和守护', 'shooting-star'),
    v2_single: film('二级天使', 'fireworks'),
    v2_double: film('二级天使和守护', 'fireworks'),
  },
};

function film(name: string, picture: string) {
  const frames = { big_avatar: '/sandbox/mark/angel-frame.png', small_avatar: '/sandbox/mark/guard-frame.png' };
  return { id: 0, name, ...effectOf(picture), ...frames };
}
