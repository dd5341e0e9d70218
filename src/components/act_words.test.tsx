import { fireEvent, render, screen, act as settled } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Act } from '#/control/act';
import { JhButton } from './jh_button';

beforeEach(() => void vi.useFakeTimers());

test('a button shows a spinner only for a slow answer', async () => {
  let answer = (_: ApiResponse) => {};
  const claim = new Act(() => new Promise<ApiResponse>((done) => (answer = done)));
  render(<JhButton text="领取" act={claim} onPressed={() => claim.run()} size="medium" />);
  const pass = (ms: number) => settled(() => vi.advanceTimersByTimeAsync(ms));
  const isWaiting = () => !!screen.queryByRole('progressbar');

  fireEvent.click(screen.getByText('领取'));
  await pass(200);
  const early = isWaiting();
  await pass(200);
  const late = isWaiting();
  answer(new ApiResponse(0));
  await pass(100);
  expect([early, late, isWaiting()]).toEqual([false, true, false]);
});
