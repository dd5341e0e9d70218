import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import type { Route } from '#/base/navigation';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { LiveRoomState } from './live_room_state';

test.each([
  ['sign_pop', 'audience', 1],
  ['sign_pop', 'host', 0],
  ['hall', 'audience', 0],
] as const)('who comes by %s as %s is counted %d times as led by a sign-in', (jumpSource, role, times) => {
  const upload = vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const roomInfo = new RoomInfo({ roomId: 'r1', roomType: 'LIVE' });
  const roomUser = { user: new UserInfo({ id: 7 }), role };
  new LiveRoomState({ roomInfo, roomUser, jumpSource }, {} as Route).entered();
  expect(upload).toHaveBeenCalledTimes(times);
});
