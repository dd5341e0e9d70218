import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { placeText } from './rank_views';
import { RankingGapWidget } from './ranking_gap';

test('places beyond the list are written as such', () => {
  expect([0, 1, 99, 100].map(placeText)).toEqual(['99+', '1', '99', '99+']);
});

test('the gap is told for ten seconds, now and then', async () => {
  vi.useFakeTimers();
  render(<RankingGapWidget gap={520} maxWidth={86} first={4000} />);
  const isTold = async (seconds: number) => {
    await act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
    return !!screen.queryAllByText(/距离上一名还差520钻/).length;
  };
  expect([await isTold(3.9), await isTold(0.2), await isTold(9.5), await isTold(1.5)]).toEqual([
    false,
    true,
    true,
    false,
  ]);
  expect([await isTold(164), await isTold(1), await isTold(11)]).toEqual([false, true, false]);
});
