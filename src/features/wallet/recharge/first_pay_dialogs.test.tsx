/*
 * Renders the first-payment dialog of a live room with three prepared bags and follows which one
 * it shows and asks to replace.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { guideAction } from '#/api/guide_action';
import { LiveRoomFirstPayDialog } from './first_pay_dialogs';

const bag = (bag_id: number, original_price: string, items: object[]) =>
  new ApiResponse(0, '', { bag_id, original_price, items });

test('a bag without gifts does not take the place of the one that is shown', async () => {
  // Used in order: the first for the opening, the others for one press of the button each.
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
  // The first number is the bag on show, 0 before there is one. The last call still says 3 and not
  // 9, so the empty bag was never taken over.
  expect(fetch.mock.calls).toEqual([
    [0, 1],
    [3, 1],
    [3, 1],
  ]);
});
