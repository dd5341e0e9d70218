/*
 * Checks how the song queue of a chat room moves on: when singers end a song, when its time is up,
 * and when a user leaves or loses the connection. Time is faked, since songs, clean-up and the
 * wait for a lost user all run on timers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SONGS, type Song } from '../cast/songs';
import { chooseSong, endSong } from './ktv';
import { songsOf } from './ktv_queue';
import { World } from './world';

beforeEach(() => void vi.useFakeTimers());

/**
 * Queues three songs by b, a and b, so the first one plays at once and a's stands between those of
 * b.
 */
function begin() {
  const world = new World();
  const [first, second, third] = SONGS as [Song, Song, Song];
  const [a, b] = [world.settle('甲', 2), world.settle('乙', 1)];
  const room = world.rooms.open(a.id, 'ROOMCHAT', { game: 'ktv' });
  world.rooms.sit(room, b);
  chooseSong(world, room, { song: first, uid: b.id });
  chooseSong(world, room, { song: second, uid: a.id });
  chooseSong(world, room, { song: third, uid: b.id });
  const plays = () => songsOf(room).queue[0]?.song.title;
  return { world, room, a, b, titles: SONGS.map(({ title }) => title), plays };
}

test('a song that two users end doesn’t end the next one, too', () => {
  const { world, room, titles, plays } = begin();
  const [turn] = songsOf(room).queue;
  endSong(world, room, turn);
  // The same turn again: it is no longer first in the queue, so nothing happens.
  endSong(world, room, turn);
  expect(plays()).toBe(titles[1]);
});

test('songs follow each other by themselves, without those of users who have left', () => {
  const { world, b, titles, plays } = begin();
  world.rooms.leave(b.id);
  expect(plays()).toBe(titles[0]);
  // The clean-up waits for a timer of 0 ms, so the song still stands right after leaving.
  vi.advanceTimersByTime(1);
  expect(plays()).toBe(titles[1]);
  // Long enough for a's song and its slack. The third song went when b's first one ended.
  vi.advanceTimersByTime(60_000);
  expect(plays()).toBeUndefined();
});

test('a user who leaves while another one sings takes the waiting songs along', () => {
  const { world, room, a, b, titles } = begin();
  endSong(world, room, songsOf(room).queue[0]);
  world.rooms.leave(b.id);
  vi.advanceTimersByTime(1);
  expect(songsOf(room).queue.map(({ song, uid }) => [song.title, uid])).toEqual([[titles[1], a.id]]);
});

// The slot is kept for 30 s, so one case lies on each side of that.
test.each([
  [15, true],
  [60, false],
])('a user without a connection for %i s keeps the slot: %s', (seconds, hasSlot) => {
  const { world, room, b } = begin();
  const enter = () => {
    const line = world.streaming.connect({ send() {}, close() {} });
    const [roomId, userId] = [room.id, `${b.id}`];
    line.receive({ type: 'login', client: 'app', roomId, userId, userName: '', role: 2 });
    return line;
  };
  enter().lost();
  vi.advanceTimersByTime(seconds * 1000);
  enter();
  // Lets the timer of the lost connection run out, to show that it spares a user who is back.
  vi.advanceTimersByTime(60_000);
  expect([...room.seats.values()].includes(b.id)).toBe(hasSlot);
});
