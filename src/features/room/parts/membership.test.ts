import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { privateVipAction } from '#/api/private_vip_action';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testPhone, testServices } from '../test_room';

const [ME, HOST] = [7, 1];
const { male, female } = Gender;

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['a man', male, HOST, 'LIVE', true, [HOST, ME, 3]],
  ['a man in a private room', male, HOST, 'PRIVATE', true, [HOST, ME, 2]],
  ['a man whose host offers none', male, HOST, 'LIVE', false, undefined],
  ['a woman', female, HOST, 'LIVE', undefined, undefined],
  ['the host', female, ME, 'LIVE', true, [ME, ME, 3]],
  ['a man elsewhere', male, HOST, 'SEVENROOM', undefined, undefined],
])(
  '%s learns of a membership with the host, though the first answers are lost',
  async (_who, gender, owner, roomType, permission, asked) => {
    testServices();
    Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender, session: 's' });
    vi.useFakeTimers();
    const lost = new ApiResponse(-1);
    const answer = (data: Json) => vi.fn(async () => new ApiResponse(0, '', data)).mockResolvedValueOnce(lost);
    const check = vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockImplementation(answer({ permission }));
    const account = vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockImplementation(answer({ num: 2 }));
    const { membership } = await enteredRoom({ owner, roomType }, [], owner === ME ? 'host' : 'audience');
    await vi.advanceTimersByTimeAsync(5000);
    expect(check.mock.calls).toEqual(permission === undefined ? [] : [[owner], [owner]]);
    expect(account.mock.calls).toEqual(asked ? [asked, asked] : []);
    expect(membership.vipMatchmakerPermission).toBe(!!permission);
  },
);

test('a membership that has paid for its last turn on the mic promises no other one', async () => {
  testPhone();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: male, session: 's' });
  vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockResolvedValue(new ApiResponse(0, '', { permission: true }));
  const account = vi
    .spyOn(privateVipAction, 'doGetVipAccountRelationship')
    .mockResolvedValue(new ApiResponse(0, '', { num: 1 }));
  const room = await enteredRoom({ owner: HOST });
  const { membership } = room;
  await vi.waitFor(() => expect(membership.paysMic).toBe(true));
  account.mockResolvedValue(new ApiResponse(0, '', { num: 0 }));
  await room.mic.handleAudienceJoinLiveToGuest();
  await vi.waitFor(() => expect(membership.paysMic).toBe(false));
});

test('whoever has bought a membership has it, though the server hears of the payment after the phone', async () => {
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: male, session: 's' });
  let num = 0;
  vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockResolvedValue(new ApiResponse(0, '', { permission: true }));
  vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockImplementation(
    async () => new ApiResponse(0, '', { num }),
  );
  const { membership } = await enteredRoom({ owner: HOST });
  await vi.waitFor(() => expect(membership.vipAccount?.num).toBe(0));
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  emiter.emit('refresh_private_data');
  await vi.advanceTimersByTimeAsync(500);
  num = 5;
  await vi.advanceTimersByTimeAsync(1000);
  expect(membership.vipAccount?.num).toBe(5);
});
