import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { guideAction } from '#/api/guide_action';
import { LiveRoomFirstPayDialog } from './first_pay_dialogs';

const bag = (bag_id: number, original_price: string, items: object[]) =>
  new ApiResponse(0, '', { bag_id, original_price, items });

test('what somebody can buy is asked for again where the first answer is lost', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  const fetch = vi.spyOn(guideAction, 'fetchFirstPayGiftData');
  fetch.mockResolvedValueOnce(new ApiResponse(-1)).mockResolvedValue(bag(3, '68', [{ gift_id: 4, title: '玫瑰' }]));
  render(<LiveRoomFirstPayDialog />);
  await act(() => vi.advanceTimersByTimeAsync(2000));
  await vi.waitFor(() => expect(screen.getByText('玫瑰')).toBeTruthy());
});

test('a bag without gifts does not take the place of the one that is shown', async () => {
  const fetch = vi
    .spyOn(guideAction, 'fetchFirstPayGiftData')
    .mockResolvedValueOnce(bag(3, '68', [{ gift_id: 4, title: '玫瑰', price: 0, expire: 7 }]))
    .mockResolvedValueOnce(bag(9, '999', []))
    .mockResolvedValueOnce(bag(5, '72', [{ gift_id: 5, title: '奶茶', price: 18, num: 2 }]));
  render(<LiveRoomFirstPayDialog />);
  await screen.findByText('玫瑰');
  expect(screen.getByText('7天')).toBeTruthy();
  fireEvent.click(screen.getByText('换一批'));
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2));
  await screen.findByText('玫瑰');
  fireEvent.click(screen.getByText('换一批'));
  await screen.findByText('奶茶');
  expect(fetch.mock.calls).toEqual([
    [0, 1],
    [3, 1],
    [3, 1],
  ]);
});
