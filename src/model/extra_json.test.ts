import { expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { decodeExtraJson } from './extra_json';

test('an extra that is no map counts as empty and is logged, a null one is just empty', () => {
  const error = vi.spyOn(Logger, 'error').mockReturnValue();
  expect(['[1]', '{', 'null', '', '{"a":1}'].map(decodeExtraJson)).toEqual([{}, {}, {}, {}, { a: 1 }]);
  expect(error).toHaveBeenCalledTimes(2);
});
