import { expect, test } from 'vitest';
import { DeltaData, richDigest, richOf, spansOfOthers } from './rich_text';

const picture = { insert: '', attributes: { type: 'image', source: 'p', width: 9, height: 9 } };
const link = {
  insert: '去看看',
  attributes: { type: 'text', fontSize: 99, event: 'quelvar://a/b', jumpUri: 'http://x' },
};

test.each([
  ['你好', ['你好'], '你好'],
  ['[]', ['[]'], '[]'],
  ['{"insert":"a"}', ['{"insert":"a"}'], '{"insert":"a"}'],
  [JSON.stringify([{ insert: '你好' }, picture, link]), ['你好', '', '去看看'], '你好[图片]去看看'],
  // Each span may be a text of its own.
  [JSON.stringify([JSON.stringify({ insert: '你好' })]), ['你好'], '你好'],
  // What stands before a span that can't be read is shown.
  [JSON.stringify([{ insert: 'a' }, { insert: 'b' }, 7, { insert: 'c' }]), ['a', 'b'], 'ab'],
])('reads %s', (content, words, digest) => {
  expect(richOf(content).map(({ insert }) => insert)).toEqual(words);
  expect(richDigest(content)).toBe(digest);
});

test('people say no pictures', () => {
  const said = [picture, link].map((span) => DeltaData.fromJson(span));
  expect(spansOfOthers(said)).toMatchObject([{ insert: '去看看' }]);
});
