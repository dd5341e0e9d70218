import { expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { decodeExtraJson } from './extra_json';

test('whatever stands in an extra can be taken for a text or a number', () => {
  const { a } = decodeExtraJson('{"a":{"toString":0,"valueOf":{},"\\u0074oString":1}}');
  expect([String(a), Number(a), `${[a]}`]).toEqual(['[object Object]', Number.NaN, '[object Object]']);
});

test('an extra that is no record counts as empty and is logged, a null one is just empty', () => {
  const error = vi.spyOn(Logger, 'error').mockReturnValue();
  expect(['[1]', '{', 'null', '', '{"a":1}'].map(decodeExtraJson)).toEqual([{}, {}, {}, {}, { a: 1 }]);
  expect(error).toHaveBeenCalledTimes(2);
});
