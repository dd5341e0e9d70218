import { expect, test } from 'vitest';
import { orInMemory } from './key_value_or_memory';

test('values written on a full phone are kept in memory, and stored when there is room again', () => {
  const stored = new Map([['draft', '在吗']]);
  let isFull = true;
  const unlessFull = (work: () => unknown) => {
    if (isFull) throw new Error('QuotaExceededError');
    work();
  };
  const texts = orInMemory({
    get: (key) => stored.get(key),
    set: (key, text) => unlessFull(() => stored.set(key, text)),
    remove: (key) => unlessFull(() => stored.delete(key)),
  });
  texts.remove('draft');
  texts.set('seen', 'yes');
  expect([texts.get('draft'), texts.get('seen')]).toEqual([undefined, 'yes']);
  isFull = false;
  texts.set('later', 'yes');
  expect([...stored.keys()].sort()).toEqual(['later', 'seen']);
});
