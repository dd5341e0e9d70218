import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { router } from './router';
import { TheirWords } from './their_words';

test.each([
  ['turned round', 'a\u202eb', 'ab'],
  ['a tower of accents', `e${'\u0301'.repeat(50)}`, `e${'\u0301'.repeat(3)}`],
  ['empty lines', `a${'\n '.repeat(90)}b`, 'a\n\n\n b'],
])('whatever somebody writes keeps to its place: %s', (_what, text, shown) => {
  const { container } = render(<TheirWords text={text} />);
  expect(container.textContent).toBe(shown);
});

test('a part of the words leads somewhere', () => {
  const follow = vi.spyOn(router, 'handlePushUri').mockResolvedValue();
  const jumpUri = 'quelvar://h/wallet';
  const { container } = render(<TheirWords text="去这里看看" highlight="这里" jumpUri={jumpUri} />);
  fireEvent.click(screen.getByText('这里'));
  expect([container.textContent, follow.mock.lastCall?.[0]]).toEqual(['去这里看看', jumpUri]);
});
