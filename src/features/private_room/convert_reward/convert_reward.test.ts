import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';

const HOST = 1;
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: HOST });
  vi.spyOn(AudioUtil, 'playConvertToPrivateRewardSFX').mockImplementation(() => undefined as never);
  vi.spyOn(activityAction, 'doGetPrivateEndTime').mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, 1000));
    return new ApiResponse(0, '', { reward: 2, link_duration: 90, end_time: Math.trunc(Date.now() / 1000) + 90 });
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

async function visited() {
  const room = await enteredRoom({ roomType: 'PRIVATE', owner: HOST }, [], 'host');
  const guest = new LiveRoomOnLiveUser('', new UserInfo({ id: 5, gender: Gender.male }), room.roomInfo, 's5');
  guest.pos = Gender.male;
  room.onLiveUsersController.handleUserJoinLive(guest);
  room.tell('onSeatTaken', guest);
  const leave = () => {
    room.onLiveUsersController.handleUserOffLive(guest);
    room.tell('onSeatLeft', guest);
  };
  return { reward: room.convertRewardDuvArurController, leave };
}

test('the host follows what her guest earns, and reads for a while that he has', async () => {
  const { reward, leave } = await visited();
  await pass(30);
  expect([reward?.isShown, reward?.isFinished]).toEqual([true, false]);
  await pass(65);
  expect([reward?.isShown, reward?.isFinished]).toEqual([true, true]);
  leave();
  expect([reward?.isShown, reward?.isFinished]).toEqual([false, false]);
});

test('what comes when he has left begins nothing', async () => {
  const { reward, leave } = await visited();
  leave();
  await pass(10);
  expect(reward?.isShown).toBe(false);
});
