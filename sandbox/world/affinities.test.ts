/*
 * Checks how a couple gains points and when a level pays. The world is shared, so each test
 * settles a couple of its own.
 */
import { expect, test, vi } from 'vitest';
import { world } from '../test_services';
import { meetOnMic, onPrivateMessage } from './affinities';
import type { Room } from './rooms';

function couple() {
  const [him, her] = [world.settle('他').id, world.settle('她', 1).id];
  return { him, her, score: () => world.affinities.of(her, him).score };
}

test('two come closer with each answer, and once a day on the mic', () => {
  const { him, her, score } = couple();
  const scores = [him, him, her, her, him].map((from) => {
    onPrivateMessage(world, from, from === him ? her : him);
    return score();
  });
  // Only an answer counts: his second message adds nothing, hers adds 2, and her next one waits
  // for his.
  expect(scores).toEqual([0, 0, 2, 2, 4]);
  const room = { seats: new Map([him, her].entries()) } as Room;
  meetOnMic(world, room, him);
  meetOnMic(world, room, her);
  // 4 from before and 10 for the mic; the second meeting that day adds nothing.
  expect(score()).toBe(14);
});

test('a woman is paid for a level that she reaches in time', () => {
  vi.useFakeTimers();
  const { him, her } = couple();
  const reach = (points: number) => {
    const before = world.money.of(her, 'coin').num;
    for (let i = 0; i < points; i++) onPrivateMessage(world, i % 2 ? her : him, i % 2 ? him : her);
    return world.money.of(her, 'coin').num - before;
  };
  expect([reach(2), reach(6)]).toEqual([25, 50]);
  vi.advanceTimersByTime(200_000);
  // 92 messages hold 46 answers, so 8 points become 100, but after the 180 seconds for a reward.
  expect([reach(92), world.affinities.of(her, him)]).toEqual([0, expect.objectContaining({ level: 3, score: 100 })]);
  vi.useRealTimers();
});
