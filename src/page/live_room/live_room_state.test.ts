import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import type { Route } from '#/base/navigation';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { RoomAgent } from '#/features/room/room_agent';
import { stream } from '#/features/room/test_room';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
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

test.each([
  ['slide_room', '你拉黑的U5在麦上'],
  ['hall', undefined],
])('by %s into a room to whose mic somebody has come whom the user has blocked: %s', async (jumpSource, failure) => {
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockImplementation((uid) => uid === 5);
  vi.spyOn(streamEngine.room, 'login').mockResolvedValue({ code: 0, streams: [stream(5, 1)] });
  const roomInfo = new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE' });
  const roomUser = { user: new UserInfo({ id: 7 }), role: 'audience' } as const;
  const how = { jumpSource, isSwiped: true, skipJoinMorvaRoom: true };
  const page = new LiveRoomState({ roomInfo, roomUser, ...how }, {} as Route);
  const playing = vi.spyOn(page.room.stage, 'startPlayAllOnLiveUserStreams').mockReturnValue(new Promise(() => {}));
  void page.enter();
  await vi.waitFor(() => expect(page.phase).not.toBe('entering'));
  expect([page.failure, playing.mock.calls.length]).toEqual([failure, failure ? 0 : 1]);
  await RoomAgent.leaveAllRoom();
});
