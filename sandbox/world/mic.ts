import { refuse } from '../refusal';
import type { LinkCard } from './cards';
import type { Person } from './person';
import { perRoom, type Room, type RoomKind, seatOf, streamOf } from './rooms';
import type { World } from './world';

/** In diamonds: for a turn in rooms for three, for each minute but the first in private ones. */
const PRICES: Partial<Record<RoomKind, number>> = { LIVE: 20, PRIVATE: 20, PRIVATEVOICE: 10 };
const FREE_TURN = 180_000;
const MINUTE = 60_000;

/** Only men pay. */
export const micPrice = ({ kind }: Room, { gender }: Person) => (gender === 2 ? (PRICES[kind] ?? 0) : 0);

export const cardFor = ({ kind }: Room): LinkCard => (kind.startsWith('PRIVATE') ? 1 : 0);

/** Until when guests stay who paid with a card, in milliseconds; 0 for a free minute, after which they pay. */
export const ticketsOf = perRoom(() => new Map<number, number>());

/** Who has paid for a turn, and may go on with it after a break. */
const turnsOf = perRoom(() => new Set<number>());

/** How those get back what they paid whom nobody has seen on the mic yet. */
const refundsOf = perRoom(() => new Map<number, () => void>());

/** When the streams of those began who pay by the minute, as they tell it. */
const beginningsOf = perRoom(() => new Map<number, string>());

/** His stream is there: the turn that he has paid for begins, or his first minute. One that is only back goes on. */
export function beginTurn(room: Room, uid: number, extraInfo = '') {
  refundsOf(room).delete(uid);
  const [beginning = ''] = /"publish_start_at":\d+/.exec(extraInfo) ?? [];
  if (!room.kind.startsWith('PRIVATE') || beginningsOf(room).get(uid) === beginning) return;
  beginningsOf(room).set(uid, beginning);
  metersOf(room).get(uid)?.refresh();
}

/** Nobody pays for a turn that he gives back before it has begun. */
export function giveUpTurn(room: Room, uid: number) {
  refundsOf(room).get(uid)?.();
  if (refundsOf(room).delete(uid)) turnsOf(room).delete(uid);
}

/** Under way, by guest. */
const metersOf = perRoom(() => new Map<number, NodeJS.Timeout>());

/** His membership with the host, as long as it pays: for turns, and in her private rooms for minutes. */
function membershipFor({ memberships }: World, { kind, owner }: Room, uid: number) {
  const membership = memberships.find(owner, uid);
  const left = { LIVE: membership?.turns, PRIVATE: membership?.minutes }[kind as string];
  return left ? membership : undefined;
}

export const canPay = (world: World, room: Room, guest: Person, isBack = false) =>
  (isBack && turnsOf(room).has(guest.id)) ||
  !!membershipFor(world, room, guest.id) ||
  world.cards.linkCards(guest.id, cardFor(room)) > 0 ||
  world.money.of(guest.id, 'diamond').num >= micPrice(room, guest);

/** Takes a card or diamonds for a turn on the mic. `isBack`: to go on with the last one. */
export function payForMic(world: World, room: Room, guest: Person, isBack = false) {
  const price = micPrice(room, guest);
  if (isBack && turnsOf(room).has(guest.id)) return goOn(world, room, guest.id, price);
  ticketsOf(room).delete(guest.id);
  if (!price) return;
  if (!canPay(world, room, guest)) throw refuse(303, '钻石余额不足，请充值');
  const membership = membershipFor(world, room, guest.id);
  if (world.cards.spendLinkCard(guest.id, cardFor(room))) {
    ticketsOf(room).set(guest.id, room.kind === 'LIVE' ? Date.now() + FREE_TURN : 0);
    refundsOf(room).set(guest.id, () => world.cards.addLinkCards(guest.id, cardFor(room)));
  } else if (room.kind === 'LIVE' && membership) {
    membership.turns--;
    refundsOf(room).set(guest.id, () => membership.turns++);
  } else if (room.kind === 'LIVE') {
    world.money.spend(guest.id, 'diamond', price, '上麦');
    refundsOf(room).set(guest.id, () => world.money.earn(guest.id, 'diamond', price, '上麦退款'));
  }
  if (room.kind !== 'LIVE') runMeter(world, room, guest.id, price);
  turnsOf(room).add(guest.id);
}

/** Only minutes are paid for as they pass. */
function goOn(world: World, room: Room, uid: number, price: number) {
  if (room.kind !== 'LIVE') runMeter(world, room, uid, price);
}

export const isMetered = (room: Room, uid: number) => metersOf(room).has(uid);

export function stopMeter(room: Room, uid: number) {
  clearInterval(metersOf(room).get(uid));
  metersOf(room).delete(uid);
}

/** Takes the price from a guest every minute, of a call also for the first one. */
export function runMeter(world: World, room: Room, uid: number, price: number, { isPaidAhead = false } = {}) {
  const meters = metersOf(room);
  clearInterval(meters.get(uid));
  const about = {
    room_id: room.id,
    room_type: room.kind,
    live_id: room.liveId,
    stream_id: streamOf(room, uid),
    user_id: uid,
  };
  const command = (command: string, more = {}) =>
    world.streaming.sendCommand(room.id, undefined, JSON.stringify({ command, ...about, ...more }));
  const what = isPaidAhead ? '视频通话' : '私密相亲';
  const takeMinute = () => {
    ticketsOf(room).delete(uid);
    if (room.endedAt || seatOf(room, uid) === undefined) return clearInterval(meter);
    const membership = membershipFor(world, room, uid);
    if (membership) {
      membership.minutes--;
      return command('update_private_room_billing');
    }
    if (world.money.of(uid, 'diamond').num < price) {
      world.rooms.stepDown(room, uid);
      return command('kick_off_live', {
        reason_code: 817,
        reason_msg: '钻石余额不足，已下麦',
        title: '',
        jump_url: '',
      });
    }
    world.money.spend(uid, 'diamond', price, what);
    world.money.earn(room.owner, 'coin', isPaidAhead ? price / 2 : price, what, uid); // as the app tells her before
    command('update_private_room_billing');
  };
  const meter = setInterval(takeMinute, MINUTE);
  meters.set(uid, meter.unref());
  if (isPaidAhead) takeMinute();
}
