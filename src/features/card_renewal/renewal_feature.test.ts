import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';

const [HOST, GUEST] = [1, 7];
let toast: string[];

beforeEach(() => {
  vi.useFakeTimers();
  testPhone();
  toast = testServices().toast;
  DorvZTConfigManager.instance.renewCost = 20;
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  payAdapter.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

/** A room with a new male guest on its mic, who may stay for so many seconds. */
async function enterWithTicket(me: number, secondsLeft: number) {
  const guest = new UserInfo({ id: GUEST, gender: Gender.male });
  Dadavav.instance.currentLogonUser = me === GUEST ? guest : new UserInfo({ id: me });
  const room = await enteredRoom({ owner: HOST }, [], me === HOST ? 'host' : 'guest');
  const seat = new LiveRoomOnLiveUser(undefined, guest, room.roomInfo, 'his');
  const freeTicketEndTime = Dadavav.instance.getServerTimestampInSeconds() + secondsLeft;
  room.onLiveUsersController.handleUserJoinLive(
    Object.assign(seat, { pos: 2, isNewBie: true, useFreeTicket: true, freeTicketEndTime }),
  );
  await vi.advanceTimersByTimeAsync(1010);
  const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  return { room, wait, renewal: room.cardRenewal, isThere: () => !!room.checkUserOnLive(GUEST) };
}

const hold = (num: number) =>
  vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(new ApiResponse(0, '', [{ kind: 'diamond', num }]));

test('the last two minutes are counted, and then he is off the mic', async () => {
  const { wait, renewal, isThere } = await enterWithTicket(GUEST, 130);
  expect(renewal.remaining).toBeUndefined();
  await wait(10);
  expect(renewal.remaining).toBeGreaterThan(117);
  await wait(122);
  expect([isThere(), toast.at(-1)]).toEqual([false, '上麦体验已结束，可以重新申请上麦']);
});

test('whoever pays stays, also where the server takes longer than he has', async () => {
  hold(20);
  const { wait, renewal, isThere } = await enterWithTicket(GUEST, 5);
  let answer = (_: ApiResponse) => {};
  const ask = vi.spyOn(roomAction, 'continueLink').mockReturnValue(new Promise((done) => (answer = done)));
  const paid = [renewal.renew(), renewal.renew()];
  await wait(10);
  expect(isThere()).toBe(true);
  answer(new ApiResponse(0, '', {}));
  await Promise.all(paid);
  await wait(200);
  expect([isThere(), renewal.remaining, ask.mock.calls.length]).toEqual([true, undefined, 1]);
});

test('whoever can not pay is offered diamonds', async () => {
  hold(19);
  const ask = vi.spyOn(roomAction, 'continueLink');
  const { renewal } = await enterWithTicket(GUEST, 60);
  await renewal.renew();
  expect([toast.at(-1), ask.mock.calls.length]).toEqual(['余额不足请充值', 0]);
});

test('the host is told for a moment what it has brought', async () => {
  const { wait, renewal, isThere } = await enterWithTicket(HOST, 60);
  expect(renewal.remaining).toBeGreaterThan(50);
  renewal.handleSetNewbieRenewSuccess();
  expect([renewal.isRewarded, renewal.remaining]).toEqual([true, undefined]);
  await wait(3);
  expect([renewal.isRewarded, renewal.remaining]).toEqual([false, undefined]);
  await wait(100);
  expect(isThere()).toBe(true);
});
