import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { showWishSheet } from './wish_sheet';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('nobody sets a wish twice because the answer to the first time was lost', async () => {
  openApp({ '/play_room': { view: () => null } }, '/play_room');
  render(<Navigator />);
  const me = new UserInfo({ id: 7 });
  Dadavav.instance.currentLogonUser = me;
  const choice = { lots: [{ lot: 'guard', name: '守护' }], time_point: [3600], gifts: [{ id: 3, name: '花' }] };
  vi.spyOn(auctionAction, 'doPostPlayConfigSetInfo').mockResolvedValue(new ApiResponse(0, '', choice));
  const set = vi.spyOn(auctionAction, 'doPostPlayGameSetInfo').mockResolvedValue(new ApiResponse(-1));
  const room = testRoom({ roomId: 'r1', roomType: 'ROOMPLAY' });
  const info = room.auction?.infoController;
  info?.updateAuctioneer(me);
  await act(async () => void showWishSheet(room));
  await act(async () => fireEvent.click(screen.getByText('确定')));
  expect([set.mock.calls.length, nav.stack.length]).toEqual([1, 2]);
  await act(async () => info?.updateInfo('guard', 3600, '守护', new GiftModel({ id: 3 }))); // as everybody hears
  await vi.waitFor(() => expect(nav.stack).toHaveLength(1));
});
