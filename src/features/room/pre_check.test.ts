import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { RoomInfo } from '#/model/room';
import { checkBeforeJumpToRoom } from './pre_check';
import { testServices } from './test_room';

test.each([
  ['says so', ROOM_IS_GONE, true],
  ['doesn’t answer', -1, false],
])('a room that can’t be entered counts as over only if the server %s', async (_what, code, isOver) => {
  testServices();
  vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockResolvedValue(new ApiResponse(code) as never);
  const room = new RoomInfo({ roomId: '1', liveId: '101' });
  expect(await checkBeforeJumpToRoom(room)).toBe(false);
  expect(room.isOver).toBe(isOver);
});
