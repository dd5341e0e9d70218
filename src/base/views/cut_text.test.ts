import { expect, test } from 'vitest';
import { cutText } from '#/base/views/cut_text';

/** As on a screen with ten characters a line. */
function cut(text: string, fold: number, most: number, label: string) {
  const search = cutText(text, fold, most, label);
  let steps = 0;
  let step = search.next();
  for (; !step.done; steps++) step = search.next(Math.ceil(Array.from(step.value).length / 10));
  return { ...step.value, steps };
}

const long = '今天在西湖边遇到一位卖桂花糕的奶奶她说年轻的时候也是在这里认识爷爷的那天下着小雨';

test.each([
  ['a text that fits has no label', '晚安'.repeat(15), 3, { text: '晚安'.repeat(15) }],
  ['the label ends the last line', long, 3, { text: `${long.slice(0, 24)}...`, label: ' 展开' }],
  ['emojis are left out whole', '😊'.repeat(40), 3, { text: `${'😊'.repeat(24)}...`, label: ' 展开' }],
  ['an unfolded text is whole', long, 99, { text: long, label: ' 展开' }],
])('%s', (_, text, most, shown) => {
  const { steps, ...result } = cut(text, 3, most, ' 展开');
  expect(result).toEqual(shown);
  expect(steps).toBeLessThan(10);
});
