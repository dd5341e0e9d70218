import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { UserInfo } from '#/model/user';
import { ImConversationRecommendUser } from './models';
import { RecommendedRow } from './recommended_row';

test('whoever taps on a conversation calls nobody who has just been recommended in its place', async () => {
  vi.useFakeTimers();
  render(<RecommendedRow item={new ImConversationRecommendUser([new UserInfo({ id: 7, nick: '生人' })])} />);
  const isCovered = () => !!document.querySelector('[aria-hidden="true"]:empty');
  expect([!!screen.getByText('打电话'), isCovered()]).toEqual([true, true]);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(isCovered()).toBe(false);
});
