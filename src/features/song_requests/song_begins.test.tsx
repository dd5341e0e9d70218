/*
 * Mounts the card with an `onClose` that does nothing and moves a fake clock in two steps, 3000 ms
 * and 500 ms, checking the tree after them.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LiveRoomChooseSongPlayStartWidget } from './song_begins';

test('whoever is about to close the card as it goes by itself doesn’t take the free seat below', () => {
  vi.useFakeTimers();
  const { container } = render(<LiveRoomChooseSongPlayStartWidget onClose={() => {}} />);
  // `act` applies React's pending updates before the next expectation.
  const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  const isCovered = () => !!container.querySelector('[aria-hidden]');
  pass(3000);
  expect(screen.queryByText('演唱开始')).toBeNull();
  expect(isCovered()).toBe(true);
  pass(500);
  expect(isCovered()).toBe(false);
});
