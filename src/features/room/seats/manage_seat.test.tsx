import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { testRoom } from '../test_room';
import { manageSeat } from './manage_seat';

afterEach(() => vi.useRealTimers());

async function openMenu() {
  openApp({ '/live_room': { view: () => null } }, '/live_room');
  render(<Navigator />);
  const room = testRoom({ roomId: 'r1', roomType: 'LIVE', creator: new UserInfo({ id: 1 }) });
  const guest = new LiveRoomOnLiveUser('', new UserInfo({ id: 5 }), undefined, 's');
  vi.spyOn(room.onLiveUsersController, 'askWhileOnLive').mockImplementation((_uid, ask) => ask() as never);
  await act(async () => manageSeat(room, guest));
  return room;
}

test('whoever can’t write is shown so, though the first answer was lost', async () => {
  vi.useFakeTimers();
  const silenced = new ApiResponse(0, '', { state: { mute: { end_time: 4_000_000_000 } } });
  vi.spyOn(roomAction, 'doGetHarassmentState').mockResolvedValueOnce(new ApiResponse(-1)).mockResolvedValue(silenced);
  await openMenu();
  await act(() => vi.advanceTimersByTimeAsync(3000));
  expect(screen.getByText('禁言中')).toBeTruthy();
});
