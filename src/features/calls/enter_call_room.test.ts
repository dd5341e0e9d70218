/*
 * Checks how openCompanyRoom repeats its request to the server, and what it does with camera and
 * microphone meanwhile. The first test feeds it prepared answers under fake timers, then looks at
 * the result, the number of requests and the devices still in use. The second leaves the request
 * pending, so that only the state of the app decides about the devices.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import * as jump from '#/features/room/jump_to_room';
import { RoomController } from '#/features/room/room_controller';
import { testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { openCompanyRoom } from './enter_call_room';

const data = { room: { room_id: 'r1', live_id: 'l1', room_type: 'ROOM_COMPANY', owner: 1 }, company_user: { id: 7 } };
const [lost, refused, opened] = [
  new ApiResponse(-1),
  new ApiResponse(1209, '通话已结束'),
  new ApiResponse(0, '', data),
];

test.each<[what: string, answers: ApiResponse[], isIn: boolean, requests: number]>([
  ['goes where he is when the first answer got lost', [lost, opened], true, 2],
  ['asks once where the server refuses', [refused, opened], false, 1],
])('she %s', async (_, answers, isIn, requests) => {
  vi.useFakeTimers();
  const phone = testPhone();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, gender: Gender.female, session: 's' });
  vi.spyOn(jump, 'jumpToRoom').mockResolvedValue(true);
  const start = vi.spyOn(companyAction, 'doStartCompanyCall').mockReset();
  // Answers are used up in order: for [lost, opened] the first request gets -1 and the second gets
  // the room. In the refused row `opened` stays unused, which the count of 1 shows.
  for (const answer of answers) start.mockResolvedValueOnce(answer);
  const opening = openCompanyRoom(7, 'LIVE');
  // Awaiting `opening` before this would hang if a pause between requests runs on the fake clock,
  // which moves only here.
  await vi.advanceTimersByTimeAsync(8000);
  expect(await opening).toBe(isIn);
  expect(start).toHaveBeenCalledTimes(requests);
  // Closing the controller runs the function that openCompanyRoom gave to atClose. In the refused
  // row there is no controller, and the devices went off before the result came.
  registry.delete(RoomController, 'r1'); // the user hangs up at once
  expect([...phone.inUse]).toEqual([]);
});

test.each<[state: 'resumed' | 'paused', open: string[]]>([
  ['resumed', ['camera', 'microphone']],
  ['paused', []],
])('while the server opens their room, and her app is %s, so much of her phone is in use', async (state, open) => {
  const phone = testPhone();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, gender: Gender.female, session: 's' });
  vi.spyOn(Dadavav.instance, 'appLifecycleState', 'get').mockReturnValue(state);
  // Never settles, so openCompanyRoom stays at its wait and doesn't reach the code that turns the
  // devices off.
  vi.spyOn(companyAction, 'doStartCompanyCall').mockReturnValue(new Promise(() => {}));
  vi.useFakeTimers();
  void openCompanyRoom(7, 'LIVE');
  await vi.advanceTimersByTimeAsync(1);
  expect([...phone.inUse]).toEqual(open);
});
