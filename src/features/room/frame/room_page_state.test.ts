import { expect, test, vi } from 'vitest';
import type { Route } from '#/base/navigation';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { RoomPageState } from './room_page_state';

test('the back key leads out when it is pressed twice soon, though other rooms were found in between', () => {
  vi.useFakeTimers();
  const roomInfo = new RoomInfo({ roomId: 'r1', roomType: 'LIVE' });
  const page = new RoomPageState(
    { roomInfo, roomUser: { user: new UserInfo({ id: 7 }), role: 'audience' } },
    {} as Route,
  );
  page.entered();
  const leave = vi.spyOn(page.room.exits, 'handleAudienceLeaveRoom').mockResolvedValue();
  const told = vi.spyOn(toasts, 'showToastWidget');
  page.back();
  expect(told).toHaveBeenCalledWith('再按一次退出直播间', { key: page });
  vi.advanceTimersByTime(2000);
  page.back();
  expect(leave).not.toHaveBeenCalled();
  page.canShowRecommend = true;
  page.back();
  expect(leave).toHaveBeenCalledOnce();
});
