import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { proposedAges } from './select_friend_info_state';

const { female, male, unknown } = Gender;

test.each<[Gender, number, string, [number, number]]>([
  [female, 30, '', [27, 37]],
  [male, 30, '', [23, 33]],
  [female, 20, '', [18, 27]],
  [male, 24, '', [18, 27]],
  [female, 69, '', [66, 75]],
  [male, 74, '', [66, 75]],
  [unknown, 30, '', [18, 75]],
  [male, 999, '', [18, 75]], // the own age is unknown
  [female, 30, '20-30周岁', [20, 30]],
  [female, 30, '16-80周岁', [18, 75]],
  [male, 30, '20-30岁', [18, 75]],
])('%d of %d years who looks for "%s" is proposed %o', (gender, age, friendAges, [min, max]) => {
  expect(proposedAges({ gender, age, friendAges })).toEqual({ min, max });
});
