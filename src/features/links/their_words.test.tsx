import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { TheirWords } from './their_words';

test.each([
  ['turned round', 'a\u202eb', 'ab'],
  ['a tower of accents', `e${'\u0301'.repeat(50)}`, `e${'\u0301'.repeat(3)}`],
  ['empty lines', `a${'\n '.repeat(90)}b`, 'a\n\n\n b'],
])('whatever somebody writes keeps to its place: %s', (_what, text, shown) => {
  const { container } = render(<TheirWords text={text} />);
  expect(container.textContent).toBe(shown);
});
