import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { RoomInfo } from '#/model/room';
import { checkBeforeJumpToRoom, isOver } from './pre_check';
import { testServices } from './test_room';

test.each([
  ['says that it is gone', ROOM_IS_GONE, true],
  ['doesn’t answer', -1, false],
])(
  'where the server %s, a room that can’t be entered counts as over only if it is known',
  async (_what, code, expected) => {
    testServices();
    vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockResolvedValue(new ApiResponse(code) as never);
    const room = new RoomInfo({ roomId: '1', liveId: '101' });
    expect(await checkBeforeJumpToRoom(room)).toBe(false);
    expect(isOver(room)).toBe(expected);
  },
);

test('whoever is called into a room that has just been opened gets there, though busy servers don’t know it yet', async () => {
  vi.useFakeTimers();
  testServices();
  vi.spyOn(roomAction, 'doGetRoomBasicInfo')
    .mockResolvedValueOnce(new ApiResponse(ROOM_IS_GONE, '直播已结束'))
    .mockResolvedValue(new ApiResponse(0, '', { room_id: '1', live_id: '101' }));
  const going = checkBeforeJumpToRoom(new RoomInfo({ roomId: '1', liveId: '101' }), { isNew: true });
  await vi.advanceTimersByTimeAsync(1000);
  expect(await going).toBe(true);
});
