import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { testRoom } from '#/features/room/test_room';
import { showHostInviteSheet } from './host_invite_sheet';

test('nobody is told that his invitations are used up before the server has said how many there are', async () => {
  let answer = (_: ApiResponse) => {};
  vi.spyOn(roomAction, 'doGetRecommendRoomInviteUsers').mockReturnValue(
    new Promise((told) => {
      answer = told;
    }),
  );
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  await act(async () => void showHostInviteSheet(testRoom({ roomId: 'r1', roomType: 'PRIVATE' })));
  const isOff = () => screen.getByText('一键邀请').closest('[role=button]')?.getAttribute('aria-disabled') === 'true';
  expect(isOff()).toBe(true);
  await act(async () => answer(new ApiResponse(0, '', { users: [{ id: 5 }], surplus_amount: 9, upper_limit: 9 })));
  expect(isOff()).toBe(false);
});
