import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { Obs } from '#/base/observable';
import { UserInfo } from '#/model/user';
import type { Bubble } from './bubble_of';
import { SlidingBubble } from './sliding_bubble';

test('nobody holds hands with a stranger whose question slides under his finger', async () => {
  vi.useFakeTimers();
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const about = {
    card: 'actionable',
    words: '想和你牵手',
    isGift: false,
    feedImage: '',
    link: '',
    isApply: true,
  } as const;
  const onScreen = new Obs<Bubble | undefined>({ ...about, id: 'u', sender: new UserInfo({ id: 9, nick: '陈默' }) });
  render(<SlidingBubble onScreen={onScreen} onClosed={() => {}} />);
  const isCovered = () => !!document.querySelector('[aria-hidden="true"]:empty');
  await act(() => vi.advanceTimersByTimeAsync(600));
  expect([!!screen.getByText('同意'), isCovered()]).toEqual([true, true]);
  await act(() => vi.advanceTimersByTimeAsync(200));
  expect(isCovered()).toBe(false);
});
