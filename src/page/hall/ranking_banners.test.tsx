/*
 * Runs a ranking's countdown on a fake clock and checks that the reload comes at zero, and once.
 */
import { act, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { SpenderRanking } from '#/model/dating_hall';
import { RankingBanners } from './ranking_banners';
import { SpenderRankings } from './spender_rankings';

afterEach(() => vi.useRealTimers());

test('the next ranking is asked for when the period is over, not before', async () => {
  // The clock starts at 100,000 ms, which is 100 s, and the ranking ends at 102, so two seconds
  // are left at the first draw.
  vi.useFakeTimers({ now: 100_000 });
  openApp({ '/': { view: () => null } }, '/');
  const rankings = new SpenderRankings();
  rankings.banners = [{ title: '日榜', ranking: SpenderRanking.fromJson({ end_time: 102, list: [] }), link: {} }];
  // The stub leaves the banners as they are, so the end stays at 102 and the countdown stays at
  // zero after the call.
  const load = vi.spyOn(rankings, 'load').mockResolvedValue();
  const { container } = render(<RankingBanners rankings={rankings} />);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(container.textContent).toContain('00:00:01');
  expect(load).not.toHaveBeenCalled();
  // Now 104 s, two past the end. The time left is held at 0, and the further ticks must not ask
  // again.
  await act(() => vi.advanceTimersByTimeAsync(3000));
  expect(load).toHaveBeenCalledOnce();
});
