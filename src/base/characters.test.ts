import { expect, test } from 'vitest';
import { countCharacters, firstCharacters, shorten, withoutLastCharacter } from './characters';

test.each([
  ['一家人👨‍👩‍👧去公园', 7, '一家人👨‍👩‍👧'],
  ['👍🏽👍🏽🇨🇳🇨🇳é', 5, '👍🏽👍🏽🇨🇳🇨🇳'],
  ['你好', 2, '你好'],
])('%s has as many characters as people see', (text, count, firstFour) => {
  expect([countCharacters(text), firstCharacters(text, 4)]).toEqual([count, firstFour]);
});

test('a long text ends in dots', () => {
  expect([shorten('一二三四五', 5), shorten('一二三四👨‍👩‍👧六', 5)]).toEqual(['一二三四五', '一二三四...']);
});

test.each(['❤️', '👨‍👩‍👧', '🇨🇳', '好', ''])('%s goes as a whole', (last) =>
  expect(withoutLastCharacter(`🇨🇳${last}`)).toBe(last && '🇨🇳'),
);
