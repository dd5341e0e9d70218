/*
 * Checks that sample people act while a user is online and that they give way to apps. Most tests
 * fake the time and step through the beats of `Life`, calling `see` the way requests would. A
 * person counts as taken over after a request or while connected.
 */
import { expect, test, vi } from 'vitest';
import type { ServerFrame } from '#/platform/im/wire';
import { World } from './world';

test('sample people write, give and move while a user is online, and stop afterwards', () => {
  vi.useFakeTimers();
  const world = new World();
  const visitor = 100059;
  const heard = new Set<string>();
  const send = (frame: ServerFrame) => {
    if (!('room' in frame)) return;
    const { from, objectName, content } = frame.room;
    expect(from).not.toBe(String(visitor));
    // The content is JSON whose `body` is again JSON in a string, hence parsed twice.
    heard.add(objectName === 'RC:TxtMsg' ? 'talk' : `control ${JSON.parse(JSON.parse(content).body).ctrl}`);
  };
  const room = world.rooms.get('880001');
  if (!room) throw new Error('The first room is missing');

  world.life.see(visitor);
  expect(vi.getTimerCount()).toBe(0); // not begun
  world.life.begin();
  world.rooms.enter(room, visitor);
  world.messages.join({ user: visitor, id: 'phone', send, close() {} }, room.id);
  // A visitor is forgotten after 90 s without requests, so one each minute keeps the beats going
  // for all three.
  for (let minute = 0; minute < 3; minute++) {
    world.life.see(visitor);
    vi.advanceTimersByTime(60_000);
  }
  expect([...heard]).toEqual(expect.arrayContaining(['control 6', 'control 7', 'control 8', 'talk']));

  // More than 90 s without a request: the next beat drops the visitor and stops the timer.
  vi.advanceTimersByTime(120_000);
  expect(vi.getTimerCount()).toBe(0);
});

test('a sample person who listens in a room leaves it when an app logs in as them', () => {
  vi.useFakeTimers();
  const { rooms, life } = new World();
  life.begin();
  life.see(100059);
  let listener: number | undefined;
  // One beat at a time until chance sends somebody into a room. `see` keeps the visitor online
  // however long that takes.
  while (!listener) {
    vi.advanceTimersByTime(3000);
    life.see(100059);
    [listener] = rooms.all().flatMap(({ audience }) => [...audience]);
  }
  life.see(listener);
  expect(rooms.with(listener)).toBeUndefined();
  const [room] = rooms.all();
  // Now the person enters by their own app, so a further request must not take them out.
  if (room) rooms.enter(room, listener);
  life.see(listener);
  expect(rooms.with(listener)).toBe(room);
});

test('the server moves no user who is connected, even without requests', () => {
  vi.useFakeTimers();
  const { rooms, life, messages, guests } = new World();
  const [sample, ...quiet] = guests;
  // Connected but never passed to `see`, so just the connection can protect them. The first guest
  // stays free to move.
  for (const { id } of quiet)
    messages.enter({ user: id, id: 'phone', send() {}, close() {} }, { again: false, rooms: [] });
  life.begin();
  for (let minute = 0; minute < 5; minute++) {
    life.see(100059);
    vi.advanceTimersByTime(60_000);
  }
  const listeners = rooms.all().flatMap(({ audience }) => [...audience]);
  expect(listeners.filter((uid) => uid !== sample?.id)).toEqual([]);
});

// `begin` isn't called here: giving up the seat or room comes with the request itself, not with a
// beat.
test('a sample guest leaves the mic and a sample host closes the room when an app logs in as them', () => {
  const { rooms, life } = new World();
  expect([...(rooms.get('880001')?.seats.values() ?? [])]).toEqual([100001, 100021, 100023]);
  life.see(100021);
  expect(rooms.with(100021)).toBeUndefined();
  life.see(100001);
  expect(rooms.get('880001')).toBeUndefined();
});
