/*
 * Feeds made-up touches to Fingers on a real PhotoStage, to check that closing can't be stopped,
 * how taps are counted and how far a long screenshot is zoomed. Animations don't run: glide only
 * notes its callback in `moves`, and a later set of the same value removes it. Tests that need a
 * move to end call what is left in the map.
 */
import type { Animated, NativeTouchEvent } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { screen } from '#/base/screen';
import { Fingers } from './photo_fingers';
import { PhotoStage } from './photo_stage';

/** Ends of moves that go on. Whatever sets the value breaks its move off. */
const moves = vi.hoisted(() => new Map<unknown, (() => void) | undefined>());
vi.mock('#/base/motion', async (original) => ({
  ...(await original<object>()),
  glide(value: Animated.Value, _way: object, done?: () => void) {
    moves.set(value, done);
    // From here on the value itself no longer changes; a set only drops the callback, so a broken
    // move never reports its end.
    vi.spyOn(value, 'setValue').mockImplementation(() => void moves.delete(value));
  },
}));

beforeEach(() => void vi.useFakeTimers());
// A frame that was asked for and never came would be waited for in the next test.
afterEach(() => void vi.runOnlyPendingTimers());

const at = (pageX: number, pageY: number) => [{ pageX, pageY } as NativeTouchEvent];

test.each([
  ['that held it already', ['begin', 'leave']],
  ['that comes while it goes', ['leave', 'begin']],
])('no finger %s keeps a photo from closing', (_which, steps) => {
  const onLeft = vi.fn();
  const stage = new PhotoStage({ count: 2, start: 0, tagOf: () => undefined, onLeft }).begin();
  const fingers = new Fingers(stage);
  for (const step of steps) step === 'begin' ? fingers.begin(at(180, 300)) : stage.leave();
  // Moves of 40 and 60 points would be a pull. If they reached the photo, they would drop the
  // closing moves and onLeft would not be called.
  for (const y of [340, 360]) fingers.move(at(180, y));
  fingers.letGo(0, 0);
  for (const done of moves.values()) done?.();
  expect(onLeft).toHaveBeenCalledOnce();
});

// Times count from the start, and down and up alternate. In the last case the second finger lands
// 150 ms after the first lift, within the 250, and may then stay until 400 since landing stopped
// the timer.
test.each([
  ['one tap', [0, 50], 'leaves'],
  ['two quick taps', [0, 50, 120, 170], 'zooms'],
  ['two taps of which the second is long', [0, 50, 200, 400], 'zooms'],
])('%s: the photo %s', (_taps, changes, happens) => {
  const stage = new PhotoStage({ count: 2, start: 0, tagOf: () => undefined, onLeft: () => {} }).begin();
  const done: string[] = [];
  vi.spyOn(stage, 'leave').mockImplementation(() => void done.push('leaves'));
  // The photo still has the window's size, so its largest scale is 2.
  vi.spyOn(stage.photo, 'run').mockImplementation((_at, scale) => void done.push(scale === 2 ? 'zooms' : 'shrinks'));
  const fingers = new Fingers(stage);
  for (const [i, time] of changes.entries()) {
    vi.advanceTimersByTime(time - (changes[i - 1] ?? 0));
    i % 2 ? fingers.letGo(0, 0) : fingers.begin(at(180, 300));
  }
  vi.advanceTimersByTime(1000);
  expect(done).toEqual([happens]);
});

test('two taps make a long screenshot as wide as the screen, where it can be read', () => {
  const stage = new PhotoStage({ count: 1, start: 0, tagOf: () => undefined, onLeft: () => {} }).begin();
  stage.loaded(0, 540 / 6000);
  const zoom = vi.spyOn(stage.photo, 'run');
  const fingers = new Fingers(stage);
  for (const _ of [1, 2]) {
    fingers.begin(at(180, 300));
    fingers.letGo(0, 0);
  }
  // The scale is the second argument of run; 0 stands in if nothing was zoomed, and the check
  // fails.
  const [[, scale = 0] = []] = zoom.mock.calls;
  expect(stage.photo.size.width * scale).toBeCloseTo(screen.width);
});
