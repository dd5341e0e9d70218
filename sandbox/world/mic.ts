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

/**
 * Guests who came with a card: until when they can stay, in milliseconds; 0 for a free minute, after which they pay.
 */
export const ticketsOf = perRoom(() => new Map<number, number>());

/** Guests who have paid for a turn, and can continue it after a break. */
const turnsOf = perRoom(() => new Set<number>());

/** Refunds for guests whose stream hasn't started yet. */
const refundsOf = perRoom(() => new Map<number, () => void>());

/** When the stream of each guest who pays by the minute began, as its app tells. */
const beginningsOf = perRoom(() => new Map<number, string>());

/** A guest's stream has started, and with it the paid turn or the first minute. A resumed stream changes nothing. */
export function beginTurn(room: Room, uid: number, extraInfo = '') {
  refundsOf(room).delete(uid);
  const [beginning = ''] = /"publish_start_at":\d+/.exec(extraInfo) ?? [];
  if (!room.kind.startsWith('PRIVATE') || beginningsOf(room).get(uid) === beginning) return;
  beginningsOf(room).set(uid, beginning);
  metersOf(room).get(uid)?.refresh();
}

/** Refunds a turn that ends before it has begun. */
export function refundUnusedTurn(room: Room, uid: number) {
  refundsOf(room).get(uid)?.();
  if (refundsOf(room).delete(uid)) turnsOf(room).delete(uid);
}

/** The timers of guests who pay by the minute. */
const metersOf = perRoom(() => new Map<number, NodeJS.Timeout>());

/** The guest's membership with the host while it pays: for turns, in private rooms for minutes. */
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

/** Takes a card or diamonds for a turn on the mic. `isBack`: continues the last turn. */
export function payForMic(world: World, room: Room, guest: Person, isBack = false) {
  const price = micPrice(room, guest);
  if (isBack && turnsOf(room).has(guest.id)) {
    if (room.kind !== 'LIVE') runMeter(world, room, guest.id, price);
    return;
  }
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

export const isMetered = (room: Room, uid: number) => metersOf(room).has(uid);

export function stopMeter(room: Room, uid: number) {
  clearInterval(metersOf(room).get(uid));
  metersOf(room).delete(uid);
}

/** Charges a guest every minute. `isPaidAhead`: the first one too, as in calls. */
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
  const send = (command: string, more = {}) =>
    world.streaming.sendCommand(room.id, undefined, JSON.stringify({ command, ...about, ...more }));
  const what = isPaidAhead ? '视频通话' : '私密相亲';
  const takeMinute = () => {
    ticketsOf(room).delete(uid);
    if (room.endedAt || seatOf(room, uid) === undefined) return clearInterval(meter);
    const membership = membershipFor(world, room, uid);
    if (membership) {
      membership.minutes--;
      return send('update_private_room_billing');
    }
    if (world.money.of(uid, 'diamond').num < price) {
      world.rooms.stepDown(room, uid);
      return send('kick_off_live', {
        reason_code: 817,
        reason_msg: '钻石余额不足，已下麦',
        title: '',
        jump_url: '',
      });
    }
    world.money.spend(uid, 'diamond', price, what);
    world.money.earn(room.owner, 'coin', isPaidAhead ? price / 2 : price, what, uid); // the share that her app shows
    send('update_private_room_billing');
  };
  const meter = setInterval(takeMinute, MINUTE);
  meters.set(uid, meter.unref());
  if (isPaidAhead) takeMinute();
}
