/*
 * Plays short stories of a user against `Willingness` under fake timers and checks at the end of
 * each whether his consent still holds. A story is a list of steps that run in order: they give or
 * withdraw consent, change the mic state, send the app to the background and back, or move time.
 * The controller reads `mic` through a closure, so a changed state counts from its next check or
 * lifecycle event.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { type OwnMic, Willingness } from './willingness';

let mic: OwnMic;
let willingness: Willingness;

beforeEach(() => {
  // Must come before `begin`, because the half-minute check started there and `Date.now()` both
  // have to follow the fake clock.
  vi.useFakeTimers();
  mic = undefined;
  willingness = new Willingness(() => mic).begin();
});
afterEach(() => willingness.end());

const [MINUTE, HOUR] = [60, 3600];
const yes = () => willingness.agree();
const no = () => {
  willingness.until = 0;
};
const has = (next: OwnMic) => () => {
  mic = next;
};
const leaves = () => emiter.emit('app_lifecycle_paused');
const returns = () => emiter.emit('app_lifecycle_resumed');
/**
 * Runs the half-minute checks that fall due on the way, so consent can be renewed; `sleeps` moves
 * the clock alone.
 */
const goesOn = (seconds: number) => () => vi.advanceTimersByTime(seconds * 1000);
/** The phone, and its timers with it. */
const sleeps = (seconds: number) => () => vi.setSystemTime(Date.now() + seconds * 1000);

// The times sit close to the limits. Whoever waits and leaves at 89 s was last renewed at 60 s,
// until 120 s; leaving renews it until 149 s, so it still holds at 139 s.
test.each<[isWilling: boolean, who: string, ...story: (() => void)[]]>([
  [false, 'has said nothing', has('awaited'), goesOn(HOUR)],
  [true, 'has just said yes', yes, goesOn(50)],
  [false, 'has said yes, and nothing came of it', yes, goesOn(70)],
  [true, 'has waited for long', yes, has('awaited'), goesOn(HOUR)],
  [true, 'has just stopped waiting', yes, has('awaited'), goesOn(HOUR), has(undefined), goesOn(20)],
  [false, 'has waited in vain', yes, has('awaited'), goesOn(HOUR), has(undefined), goesOn(70)],
  [false, 'has taken back his yes, though he is still listed', yes, has('awaited'), no, goesOn(HOUR)],

  [true, 'has just left the app while he waits', yes, has('awaited'), goesOn(89), leaves, goesOn(50)],
  [false, 'waits, but does something else', yes, has('awaited'), leaves, goesOn(70)],
  [true, 'is back from that', yes, has('awaited'), leaves, goesOn(5 * MINUTE), returns, goesOn(HOUR)],
  [false, 'is back after hours', yes, has('awaited'), leaves, sleeps(8 * HOUR), returns, goesOn(HOUR)],
  [false, 'is listed by others, and back', yes, goesOn(70), has('awaited'), leaves, goesOn(5), returns],

  [true, 'is on the mic', has('taken'), goesOn(HOUR)],
  [true, 'comes back there for long', has('taken'), goesOn(HOUR), has('awaited'), goesOn(HOUR)],
  [true, 'talks with his phone in his pocket', has('taken'), goesOn(40), leaves, goesOn(HOUR)],
  [false, 'was lost there', has('taken'), goesOn(40), leaves, goesOn(HOUR), has('awaited'), goesOn(70)],
  [false, 'has slept on the mic', has('taken'), goesOn(40), leaves, sleeps(8 * HOUR), returns],
  [false, 'has looked at it for a second', has('taken'), leaves, sleeps(8 * HOUR), returns, goesOn(1), leaves],
  [true, 'sees himself there since', has('taken'), goesOn(40), leaves, sleeps(8 * HOUR), returns, goesOn(40)],
])('%s: somebody who %s wants to be seen or heard', (isWilling, _who, ...story) => {
  for (const step of story) step();
  expect(willingness.holds).toBe(isWilling);
});
