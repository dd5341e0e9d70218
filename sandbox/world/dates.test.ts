import { expect, test, vi } from 'vitest';
import { onDateMessage } from './dates';
import { Ctrl } from './room_messages';
import { World } from './world';

test.each<[ask: keyof typeof Ctrl, answer: keyof typeof Ctrl, takenBackAfter: number, dates: number]>([
  ['DateAsked', 'DateAnswered', 9000, 1],
  ['DateAsked', 'DateAnswered', 3500, 0], // the woman has just agreed
  ['TakenAlong', 'TakenAlongAnswered', 9000, 1],
  ['TakenAlong', 'TakenAlongAnswered', 3500, 0],
  ['TakenAlong', 'TakenAlongAnswered', 1000, 0],
])('%s, and %s by who asked after %i ms: dates %i', (ask, answer, takenBackAfter, dates) => {
  vi.useFakeTimers();
  const world = new World();
  const [room] = world.rooms.all('LIVE');
  const [she, he] = [1, 2].map((seat) => room?.seats.get(seat) ?? 0);
  if (!room || !she || !he) throw new Error('there are no two guests');
  world.life.see(he);
  room.seats.set(2, he);
  vi.spyOn(world.messages, 'sendRoom').mockReturnValue();
  const start = vi.spyOn(world.calls, 'start').mockReturnValue(room);
  onDateMessage(world, room, he, Ctrl[ask], { carry_user_id: she });
  vi.advanceTimersByTime(takenBackAfter);
  onDateMessage(world, room, he, Ctrl[answer], { action_type: 0 });
  vi.advanceTimersByTime(9000);
  expect(start).toHaveBeenCalledTimes(dates);
});
