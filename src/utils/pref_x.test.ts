import { expect, test } from 'vitest';
import { keyValues } from '#/platform/storage/key_value';
import { PrefX } from './pref_x';

test.each([
  ['a text', PrefX.setString, PrefX.getString, '{"id":1}', '{"id":1}'],
  ['an empty text', PrefX.setString, PrefX.getString, '', undefined],
  ['a time', PrefX.setInt, PrefX.getInt, 1_797_955_200_123, 1_797_955_200_123],
  ['zero', PrefX.setInt, PrefX.getInt, 0, 0],
  ['false', PrefX.setBool, PrefX.getBool, false, false],
  ['a list', PrefX.setStringList, PrefX.getStringList, ['a', '', '中$文'], ['a', '', '中$文']],
  ['an empty list', PrefX.setStringList, PrefX.getStringList, [], []],
  ['a value of another type', PrefX.setInt, PrefX.getString, 5, undefined],
])('%s reads back', (name, set, get, value, expected) => {
  expect((set as (key: string, value: unknown) => boolean)(name, value)).toBe(true);
  expect(get(name)).toEqual(expected);
  PrefX.remove(name);
  expect(PrefX.get(name)).toBeUndefined();
});

test('a key that was never written, or cannot be read, is absent', () => {
  expect([PrefX.getString('never'), PrefX.getInt('never'), PrefX.getStringList('never')]).toEqual([
    undefined,
    undefined,
    [],
  ]);
  keyValues.set('torn', '"half a te');
  expect(PrefX.getString('torn')).toBeUndefined();
});
