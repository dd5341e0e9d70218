import { expect, test } from 'vitest';
import { countCharacters, firstCharacters, withoutLastCharacter } from './characters';

test.each([
  ['一家人👨‍👩‍👧去公园', 7, '一家人👨‍👩‍👧'],
  ['👍🏽👍🏽🇨🇳🇨🇳é', 5, '👍🏽👍🏽🇨🇳🇨🇳'],
  ['你好', 2, '你好'],
])('%s has as many characters as people see', (text, count, firstFour) => {
  expect([countCharacters(text), firstCharacters(text, 4)]).toEqual([count, firstFour]);
});

test.each(['❤️', '👨‍👩‍👧', '🇨🇳', '好', ''])('%s goes as a whole', (last) =>
  expect(withoutLastCharacter(`🇨🇳${last}`)).toBe(last && '🇨🇳'),
);
