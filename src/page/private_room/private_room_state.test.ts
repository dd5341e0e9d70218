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

const man = new UserInfo({ id: 5, gender: Gender.male });

/** The page of a host who has turned a live room into this one. */
async function convertedRoom(roomType: string) {
  const user = new UserInfo({ id: 1, gender: Gender.female });
  Dadavav.instance.currentLogonUser = user;
  const { roomInfo } = await enteredRoom({ roomType, owner: user.id }, [], 'host');
  const props = { roomInfo, roomUser: { user, role: 'host' as const }, convertPrivate: true };
  const page = new PrivateRoomState({ ...props, convertPrivateMaleGuest: man }, {} as Route);
  vi.spyOn(RoomPageState.prototype, 'takePart').mockResolvedValue();
  vi.spyOn(page.room, 'isRegistered', 'get').mockReturnValue(true);
  return page;
}

test('the guests of the live room are called until the server has heard of it', async () => {
  const page = await convertedRoom('PRIVATEVOICE');
  const call = vi.spyOn(roomAction, 'doSendInvite').mockResolvedValueOnce(new ApiResponse(-1));
  call.mockResolvedValue(new ApiResponse(0));
  await page.takePart();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(call.mock.calls.map(([, uid]) => uid)).toEqual([man.id, man.id]);
  page.end();
});

test('nobody else is invited to the seats of the guests of the live room for 20 seconds', async () => {
  const page = await convertedRoom('PRIVATE');
  vi.spyOn(roomAction, 'doSendInvite').mockResolvedValue(new ApiResponse(0));
  const invite = vi.spyOn(page.room.autoInvites ?? expect.fail(), 'load').mockResolvedValue();
  await page.takePart();
  await vi.advanceTimersByTimeAsync(19_000);
  expect(invite).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(invite).toHaveBeenCalledOnce();
  page.end();
});
