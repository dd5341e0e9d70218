import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import type { Route } from '#/base/navigation';
import { RoomPageState } from '#/features/room/frame/room_page_state';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { PrivateRoomState } from './private_room_state';

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the guests of the live room are called until the server has heard of it', async () => {
  const user = new UserInfo({ id: 1, gender: Gender.female });
  const man = new UserInfo({ id: 5, gender: Gender.male });
  Dadavav.instance.currentLogonUser = user;
  const { roomInfo } = await enteredRoom({ roomType: 'PRIVATEVOICE', owner: user.id }, [], 'host');
  const props = { roomInfo, roomUser: { user, role: 'host' as const }, convertPrivate: true };
  const page = new PrivateRoomState({ ...props, convertPrivateMaleGuest: man }, {} as Route);
  vi.spyOn(RoomPageState.prototype, 'takePart').mockResolvedValue();
  vi.spyOn(page.room, 'isRegistered', 'get').mockReturnValue(true);
  const call = vi.spyOn(roomAction, 'doSendInvite').mockResolvedValueOnce(new ApiResponse(-1));
  call.mockResolvedValue(new ApiResponse(0));
  await page.takePart();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(call.mock.calls.map(([, uid]) => uid)).toEqual([man.id, man.id]);
  page.end();
});
