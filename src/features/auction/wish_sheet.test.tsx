import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { testRoom } from '#/features/room/test_room';
import { showWishSheet } from './wish_sheet';

test('the sheet closes once the wish is on offer, and stays after a refusal', async () => {
  openApp({ '/play_room': { view: () => null } }, '/play_room');
  render(<Navigator />);
  const choice = { lots: [{ lot: 'guard', name: '守护' }], time_point: [3600], gifts: [{ id: 3, name: '花' }] };
  vi.spyOn(auctionAction, 'doPostPlayConfigSetInfo').mockResolvedValue(new ApiResponse(0, '', choice));
  const set = vi.spyOn(auctionAction, 'doPostPlayGameSetInfo').mockResolvedValueOnce(new ApiResponse(403));
  await act(async () => void showWishSheet(testRoom({ roomId: 'r1', roomType: 'ROOMPLAY' })));
  const confirm = () => act(async () => fireEvent.click(screen.getByText('确定')));
  await confirm();
  expect(nav.stack).toHaveLength(2);
  set.mockResolvedValueOnce(new ApiResponse(0, '', { record_id: 'r_2' }));
  await new Promise((done) => setTimeout(done, 350)); // two quick taps are one
  await confirm();
  await vi.waitFor(() => expect(nav.stack).toHaveLength(1));
});
