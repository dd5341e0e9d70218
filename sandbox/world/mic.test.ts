/*
 * Plays out requests for the mic, and paying for it, in a complete sample world. Fake timers stand
 * in for the waits of sample people and the minutes of the meter, so each test moves the clock and
 * then looks at seats, balances and messages. `visit` builds a fresh world for each test, with a
 * guest who is a man, since only men pay.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { queue } from './applicants';
import { auctionOf } from './auctions';
import { planOf } from './memberships';
import { canPay, payForMic } from './mic';
import { type RoomKind, seatOf } from './rooms';
import { World } from './world';

// Has to come before a world is built, so that its timers and times follow the fake clock.
beforeEach(() => void vi.useFakeTimers());

/** A new user, the first room of a kind, and what the server tells there. */
function visit(kind: RoomKind) {
  const world = new World();
  const [room] = world.rooms.all(kind);
  if (!room) throw new Error(`There is no ${kind} room`);
  // The mock records room messages and keeps them from being delivered.
  const sent = vi.spyOn(world.messages, 'sendRoom').mockReturnValue();
  const told = () => sent.mock.calls.map(([, from, , body]) => ({ from, ...body }));
  return { world, room, guest: world.settle('访客', 2), told };
}

/**
 * The body is encoded twice, as the app's messages are, and the target is sent as text.
 */
const say = (ctrl: number, target: number) =>
  JSON.stringify({ body: JSON.stringify({ ctrl, target: String(target) }) });

test('a sample host gives a free seat to a guest who asks', () => {
  const { world, room, guest, told } = visit('LIVE');
  const ask = () => {
    world.manners.onRoomMessage(room.id, guest.id, say(0, room.owner));
    // Longer than the 2500 milliseconds a sample person takes to answer.
    vi.advanceTimersByTime(3000);
  };
  ask();
  expect(told()).toEqual([]); // 陈默 has the men's seat
  // Frees the seat that made the first request fail, so the same request now succeeds.
  world.rooms.leave(room.seats.get(2) ?? 0);
  ask();
  expect(told()).toMatchObject([{ from: room.owner, ctrl: 2, target: String(guest.id), extra: { response_code: 0 } }]);
});

test('a sample host of a private room says at once that a request has come, and lets the guest in soon after', () => {
  const { world, room, guest } = visit('PRIVATE');
  const told = vi.spyOn(world.messages, 'sendPrivate').mockReturnValue();
  const extra = JSON.stringify({ room_id: room.id });
  world.manners.onPrivateMessage(room.owner, guest.id, JSON.stringify({ body: JSON.stringify({ ctrl: 2, extra }) }));
  // Code 2 only confirms receipt and comes without any move of the clock; code 1 accepts after the
  // wait.
  expect(told.mock.lastCall?.[3]).toMatchObject({ extra: { response_code: 2 } });
  vi.advanceTimersByTime(3000);
  expect(told.mock.lastCall?.[3]).toMatchObject({ extra: { response_code: 1 } });
});

test.each([true, false])(
  'a sample host gives an applicant the wish seat, but not where a user is the host (%s)',
  (isLed) => {
    const { world, room, guest } = visit('ROOMPLAY');
    const host = world.settle('主持', 1);
    const { roles } = auctionOf(room);
    // The auctioneer's seat must be empty for `serve` to fill it, and the host's role makes this
    // person a leader of the room.
    Object.assign(roles, { auctioneer: undefined, host: host.id });
    for (const { id } of [host, guest]) world.rooms.enter(room, id);
    // From now on the host counts as a user, and sample people no longer decide in this room.
    if (isLed) world.life.see(host.id);
    // Without an application in the queue, `serve` would do nothing in either case.
    queue(world, room, guest.id, true);
    world.manners.serve(room, guest.id);
    vi.advanceTimersByTime(3000);
    expect(roles.auctioneer).toBe(isLed ? undefined : guest.id);
  },
);

test('sample people come to the mic when they are invited, and leave when the host says so', () => {
  const { world, guest } = visit('LIVE');
  const room = world.rooms.open(guest.id, 'LIVE', {});
  const [lu, chen] = [world.named('林小鹿')?.id ?? 0, world.named('陈默')?.id ?? 0];
  for (const uid of [lu, chen]) world.manners.onRoomMessage(room.id, guest.id, say(3, uid));
  vi.advanceTimersByTime(3000);
  expect([...room.seats.values()]).toEqual([guest.id, lu]); // 陈默 is on another mic
  // 陈默 doesn't lead this room, so his order has no effect; the same order from the owner works.
  world.manners.onRoomMessage(room.id, chen, say(9, lu));
  expect(seatOf(room, lu)).toBe(1);
  world.manners.onRoomMessage(room.id, guest.id, say(9, lu));
  expect(seatOf(room, lu)).toBeUndefined();
  // Valid JSON without a body: the test passes if this doesn't throw.
  world.manners.onRoomMessage(room.id, guest.id, 'null');
});

test('a private mic costs men diamonds each minute but the first, and without diamonds they leave it', () => {
  const { world, room, guest } = visit('PRIVATE');
  const diamonds = () => world.money.of(guest.id, 'diamond').num;
  const commands = vi.spyOn(world.streaming, 'sendCommand');
  // Leaves 45 diamonds, enough for two minutes at 20 but not for a third.
  world.money.spend(guest.id, 'diamond', diamonds() - 45, '');
  payForMic(world, room, guest);
  world.rooms.sit(room, guest);
  const minutes = [1, 2, 3].map(() => {
    vi.advanceTimersByTime(60_000);
    return [diamonds(), seatOf(room, guest.id)];
  });
  // The first charge falls at the end of the free minute: 45 becomes 25, then 5. At the third tick
  // 5 is less than 20, so nothing is taken and the guest loses the seat.
  expect(minutes).toEqual([
    [25, 2],
    [5, 2],
    [5, undefined],
  ]);
  expect(commands.mock.calls.map(([, , content]) => JSON.parse(content).command)).toEqual([
    'update_private_room_billing',
    'update_private_room_billing',
    'kick_off_live',
  ]);
  // A meter clears itself at the latest on the tick after its guest has left the seat, so none may
  // remain now.
  vi.advanceTimersByTime(60_000);
  expect(vi.getTimerCount()).toBe(0);
});

test('a membership with the host pays for private minutes, also without diamonds', () => {
  const { world, room, guest } = visit('PRIVATE');
  const { money, memberships, rooms } = world;
  money.spend(guest.id, 'diamond', money.of(guest.id, 'diamond').num, '');
  expect(canPay(world, room, guest)).toBe(false);
  // Two minutes instead of the plan's 30, so that they run out within the test.
  memberships.buy(room.owner, guest.id, { ...planOf(1), minutes: 2 });
  expect(canPay(world, room, guest)).toBe(true);
  payForMic(world, room, guest);
  rooms.sit(room, guest);
  vi.advanceTimersByTime(120_000);
  expect([seatOf(room, guest.id), memberships.find(room.owner, guest.id)?.minutes]).toEqual([2, 0]);
  // The third tick finds 0 minutes and 0 diamonds. With the free first minute, the guest has
  // stayed three minutes on two.
  vi.advanceTimersByTime(60_000);
  expect(seatOf(room, guest.id)).toBeUndefined();
});

test('a membership with the host pays for turns in her public rooms, until it has none left', () => {
  const { world, room, guest } = visit('LIVE');
  const diamonds = () => world.money.of(guest.id, 'diamond').num;
  const before = diamonds();
  world.memberships.buy(room.owner, guest.id, { ...planOf(1), turns: 1 });
  // The first payment uses up the only turn and costs 0; the second takes 20 diamonds.
  const paid = [1, 2].map(() => {
    payForMic(world, room, guest);
    return before - diamonds();
  });
  expect(paid).toEqual([0, 20]);
});
