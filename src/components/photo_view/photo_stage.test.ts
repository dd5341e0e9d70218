import type { Animated, NativeTouchEvent } from 'react-native';
import { expect, test, vi } from 'vitest';
import { Fingers } from './photo_fingers';
import { PhotoStage } from './photo_stage';

/** Ends of moves that go on. Whatever sets the value breaks its move off. */
const moves = vi.hoisted(() => new Map<unknown, (() => void) | undefined>());
vi.mock('#/base/motion', async (original) => ({
  ...(await original<object>()),
  glide(value: Animated.Value, _way: object, done?: () => void) {
    moves.set(value, done);
    vi.spyOn(value, 'setValue').mockImplementation(() => void moves.delete(value));
  },
}));

const at = (pageX: number, pageY: number) => [{ pageX, pageY } as NativeTouchEvent];

test.each([
  ['that held it already', ['begin', 'leave']],
  ['that comes while it goes', ['leave', 'begin']],
])('no finger %s keeps a photo from closing', (_which, steps) => {
  const onLeft = vi.fn();
  const stage = new PhotoStage({ count: 2, start: 0, tagOf: () => undefined, onLeft }).begin();
  const fingers = new Fingers(stage);
  for (const step of steps) step === 'begin' ? fingers.begin(at(180, 300)) : stage.leave();
  for (const y of [340, 360]) fingers.move(at(180, y));
  fingers.letGo(0, 0);
  for (const done of moves.values()) done?.();
  expect(onLeft).toHaveBeenCalledOnce();
});
