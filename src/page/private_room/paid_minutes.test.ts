import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { privateVipAction } from '#/api/private_vip_action';
import { emiter } from '#/base/events';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream } from '#/features/room/test_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { Balance } from '#/model/wallet';
import { endOfMinute, PaidMinutes } from './paid_minutes';

const ME = 7;
const diamonds = (num: number) => Object.assign(new Balance(), { diamond: { num } });

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.male });
  vi.spyOn(PrivateVipManager.instance, 'freeMinutesWith').mockResolvedValue(0);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['of a turn', 10, 0, false, 50],
  ['of a later minute', 70, 0, false, 50],
  ['that has just begun', 120, 0, false, 60],
  ['with seconds for free, before he pays', 10, 30, true, 80],
  ['… and before he leaves', 10, 30, false, 60],
  ['by a clock that is late', -30, 0, true, 60],
])('the end of a minute %s', (_what, passed, free, isFree, left) => {
  expect(endOfMinute(1_000_000 - passed * 1000, 1_000_000, free, isFree)).toBe(1_000_000 + left * 1000);
});

/** The user is on the mic, with a free first minute and so many diamonds. */
async function turn(num: number) {
  const room = await enteredRoom({ roomType: 'PRIVATE', owner: 1 }, [stream(ME, Gender.male)], 'guest');
  const own = room.getInitOnLiveUsers().find(({ publisher }) => publisher?.id === ME);
  if (!own) throw new Error('nobody is on the mic');
  Object.assign(own, {
    publisher: new UserInfo({ id: ME, gender: Gender.male }),
    useFreeTicket: true,
    publishStartTime: Date.now(),
  });
  room.onLiveUsersController.handleUserJoinLive(own);
  const ask = vi.spyOn(payAdapter, 'getMyBalance').mockImplementation(async () => diamonds(num));
  const off = vi.spyOn(room.mic, 'handleGuestOffLive').mockResolvedValue();
  const minutes = room.own(new PaidMinutes(room));
  return { room, minutes, ask, off };
}
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test('a man sees when he begins to pay, and is off the mic when he can pay no more', async () => {
  const { minutes, off } = await turn(10);
  await pass(1);
  expect([minutes.phase, minutes.left]).toEqual(['free', 59]);
  await pass(59.5);
  expect(minutes.phase).toBeUndefined();
  emiter.emit('set_balance_insufficient', true);
  expect([minutes.phase, minutes.left]).toEqual(['short', 60]);
  await pass(59);
  expect(off).not.toHaveBeenCalled();
  await pass(2);
  expect(off).toHaveBeenCalledExactlyOnceWith({ kickOffLiveByAdmin: true, kickOffReasonCode: 817 });
});

test('a man with few diamonds stays unwarned as long as his membership pays for the minutes', async () => {
  const { room, minutes } = await turn(10);
  await pass(61);
  let duration = 2;
  vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockImplementation(
    async () => new ApiResponse(0, '', { duration: duration-- }),
  );
  await room.membership.handleGetVipAccount();
  const phases: unknown[] = [];
  for (let minute = 0; minute < 2; minute++) {
    const order = { command: 'update_private_room_billing', user_id: ME };
    await room.commands.onLiveRoomReceiveCustomCommand('0', '', JSON.stringify(order));
    phases.push(minutes.phase);
  }
  expect(phases).toEqual([undefined, 'short']);
});

test('nobody is sent away because his balance can’t be read, before it can', async () => {
  const { minutes, ask, off } = await turn(10);
  await pass(61);
  emiter.emit('set_balance_insufficient', true);
  ask.mockResolvedValueOnce(undefined);
  await pass(62);
  expect([off.mock.calls.length, minutes.phase, ask.mock.calls.length]).toEqual([0, 'short', 1]);
  await pass(60);
  expect(off).toHaveBeenCalledOnce();
});
