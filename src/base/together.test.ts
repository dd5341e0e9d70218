import { expect, test } from 'vitest';
import { together } from './together';

test('what is asked for meanwhile is done together, and a failure is only that of its group', async () => {
  const groups: (readonly number[])[] = [];
  const double = together(async (keys: readonly number[]) => {
    groups.push(keys);
    if (keys.includes(0)) throw new Error('nothing');
    return keys.map((key) => key * 2);
  });
  const first = double(0);
  const others = Promise.all([double(1), double(2), double(3)]);
  await expect(first).rejects.toThrow('nothing');
  expect(await others).toEqual([2, 4, 6]);
  expect(await double(4)).toBe(8);
  expect(groups).toEqual([[0], [1, 2, 3], [4]]);
});
