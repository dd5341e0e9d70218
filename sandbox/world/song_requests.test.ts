/*
 * Plays the song queue of a room through payments, singing and ending, and compares the order of
 * the waiting songs. Each test gets its own world from `begin`, so queues and prices don't carry
 * over.
 */
import { expect, test, vi } from 'vitest';
import { endSong, leadSongs, pay, requestSong, setPrices, sing, songHallOf, turnSongs } from './song_requests';
import { World } from './world';

function begin(mode: number) {
  const world = new World();
  const [host, singer, first, second] = [
    world.settle('主'),
    world.settle('歌'),
    world.settle('甲'),
    world.settle('乙'),
  ];
  // The singer needs a seat, as `sing` refuses a request whose singer has none.
  const room = world.rooms.open(host.id, 'SEVENFRIEND', {});
  world.rooms.sit(room, singer);
  turnSongs(world, room, room.owner, true);
  setPrices(world, room, { mode });
  for (const song of ['一', '二', '三']) requestSong(world, room, first.id, singer.id, song, 10);
  const hall = songHallOf(room);
  const [, b, c] = hall.waiting as [never, never, never];
  const order = () => hall.waiting.map(({ song }) => song).join('');
  return { world, room, hall, b, c, second: second.id, order };
}

// Both requests reach 110 with the 10 from `begin`. At a rising price the first payment lifts the
// price to 110 + 100 = 210, so the second stays behind.
test.each([
  ['a fixed price: the first to pay comes first', 1, '二三一', 100],
  ['a rising price: the second pays less than the first place costs by then', 2, '二一三', 210],
])('two pay in the same moment at %s', (_case, mode, expected, price) => {
  const { world, room, hall, b, c, second, order } = begin(mode);
  pay(world, room, b, second, 100);
  pay(world, room, c, second, 100);
  expect([order(), hall.price]).toEqual([expected, price]);
});

// The repeated `endSong` carries the id of 二 while 一 is being sung, so it is ignored.
test('ending a song twice doesn’t end the next one, and singers who have left keep their requests', () => {
  const { world, room, hall, b, order } = begin(1);
  sing(world, room, b);
  const id = hall.singing?.id ?? '';
  endSong(world, room, id);
  sing(world, room, hall.waiting[0] as never);
  endSong(world, room, id);
  expect([hall.singing?.song, order()]).toEqual(['一', '三']);
  world.rooms.leave(hall.singing?.singer ?? 0);
  expect(order()).toBe('三');
  expect(() => sing(world, room, hall.waiting[0] as never)).toThrow();
});

test('sample hosts have one song after the other sung', () => {
  vi.useFakeTimers();
  const { world, room, order } = begin(1);
  const left = [1, 60_000, 6000, 60_000].map((ms) => {
    leadSongs(world, room);
    vi.advanceTimersByTime(ms);
    return order();
  });
  // The calls begin 一, leave it after 1 ms, end it, and begin 二 once the 6000 ms pause is over.
  expect(left).toEqual(['二三', '二三', '二三', '三']);
});
