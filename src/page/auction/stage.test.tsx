import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { Stage } from './stage';

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('no seat is called free before the server has told who sits there', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  testServices();
  let tell = (_answer: ApiResponse) => {};
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockReturnValue(
    new Promise((done) => {
      tell = done;
    }),
  );
  const room = await enteredRoom({ roomType: 'ROOMPLAY', owner: 1 });
  render(<Stage room={room} />);
  const free = () => screen.queryAllByText(/虚位以待|申请上麦|我要上麦|暂未设置/).length;
  expect(free()).toBe(0);
  await act(async () => tell(new ApiResponse(0, '', { role: { v1: { id: 3, nick: '程意' } } })));
  await vi.waitFor(() => expect(free()).toBe(10));
  expect(screen.getByText('程意')).toBeTruthy();
});
