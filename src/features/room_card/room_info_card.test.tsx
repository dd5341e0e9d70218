import { render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { showRoomInfoCard } from './room_info_card';

const OWNER = new UserInfo({ id: 1, nick: '房主人' });
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the card of an auction counts its owner among the managers, and more than 99 followers as 99+', async () => {
  testPhone();
  testServices();
  Dadavav.instance.currentLogonUser = OWNER;
  const followers = new ApiResponse(0, '', { list: [{ id: 3 }], total: 100 });
  vi.spyOn(auctionAction, 'doGetAttentionList').mockResolvedValue(followers);
  const auction = new ApiResponse(0, '', { role: { host_list: [{ id: 8 }, { id: 9 }] } });
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockResolvedValue(auction);
  const room = await enteredRoom({ roomType: 'ROOMPLAY', creator: OWNER });
  openApp({ '/': { view: () => null } }, '/');
  const { container } = render(<Navigator />);
  void showRoomInfoCard(room);
  await vi.waitFor(() => expect(container.textContent).toMatch(/关注 99\+管理员 3\/13设置 >房主主持主持$/));
});
