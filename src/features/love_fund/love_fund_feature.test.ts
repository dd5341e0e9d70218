/*
 * Checks when a host is reminded of the love fund, in a test room whose time is moved on by hand.
 * The mocked reward centre decides whether there is something to offer. One test reads the amount
 * after chosen spans of time, the other watches whether the reward centre is asked at all.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';

const ME = 7;
const MINUTE = 60_000;

beforeEach(() => {
  // Comes before a room is entered, so that the timers set on entering are fake ones too.
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, role: 1 });
  vi.spyOn(DorvZTConfigManager.instance, 'rewardCenterEnable', 'get').mockReturnValue(true);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['in her live room', {}, 0, [5, undefined, 5]],
  ['in her private room', { roomType: 'PRIVATE' }, 0, [5, undefined, 5]],
  ['not once it is earned', {}, 1, [undefined, undefined, undefined]],
  ['not in a room of seven', { roomType: 'SEVENROOM' }, 0, [undefined, undefined, undefined]],
  ['not in somebody else’s room', { owner: 1 }, 0, [undefined, undefined, undefined]],
])('a host hears of the love fund %s', async (_, about, process, told) => {
  // The first task is another one and must be passed over; the second counts only while its
  // `process` is 0.
  const list = [{ task_id: 1002 }, { task_id: 1014, object_reward: 5, process }];
  vi.spyOn(activityAction, 'doGetRewardCenter').mockResolvedValue(new ApiResponse(0, '', { list }));
  const room = await enteredRoom({ owner: ME, ...about });
  const heard = [];
  // The first look, after 3 minutes, makes an offer and sets the next one 30 minutes later, at 33.
  // So nothing is offered at 32, and the last minute brings the second offer.
  for (const minutes of [3, 29, 1]) {
    await vi.advanceTimersByTimeAsync(minutes * MINUTE + 1);
    heard.push(room.loveFund.yuan);
    room.loveFund.dismiss();
  }
  expect(heard).toEqual(told);
});

test('while a woman is on the mic, nothing is said', async () => {
  const asked = vi.spyOn(activityAction, 'doGetRewardCenter').mockResolvedValue(new ApiResponse(0, '', { list: [] }));
  const room = await enteredRoom({ owner: ME });
  const woman = new UserInfo({ id: 2, gender: Gender.female });
  // The position is the index of the seat, and the feature looks at the one numbered
  // `Gender.female`.
  const seated = new LiveRoomOnLiveUser(JSON.stringify({ pos: Gender.female }), woman, room.roomInfo, 's');
  await room.stage.handleUserJoinLive(seated);
  asked.mockClear();
  // The look at 3 minutes finds her and sets the next for 6. She leaves at 4, so the 3 minutes
  // after that include a look at an empty seat.
  await vi.advanceTimersByTimeAsync(4 * MINUTE);
  expect(asked).not.toHaveBeenCalled();
  await room.stage.handleUserOffLive(seated);
  await vi.advanceTimersByTimeAsync(3 * MINUTE);
  expect(asked).toHaveBeenCalled();
});
