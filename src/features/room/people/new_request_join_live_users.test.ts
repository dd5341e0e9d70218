import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { askForMic } from '../mic/ask_for_mic';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';

const ME = 7;
const of = (...ids: number[]) => ids.map((id) => new UserInfo({ id }));
let toast: string[];

beforeEach(() => {
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, session: 's' });
  ({ toast } = testServices());
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: 'N' }));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function open(roomType = 'ROOMPLAY') {
  const queue = (await enteredRoom({ owner: 1, roomType })).newRequestJoinLiveUsersController;
  const told: string[] = [];
  queue.registerRequestJoinLiveUsersChangedListener({
    onRequestJoinLiveUserAdd: ({ id }) => told.push(`+${id}`),
    onRequestJoinLiveUserRemove: ({ id }) => told.push(`-${id}`),
  });
  return { queue, told, ids: () => queue.requestUsers.map(({ id }) => id) };
}
const listed = (...ids: number[]) => new ApiResponse(0, undefined, { list: ids.map((id) => ({ id })) });

test('the queue is what the server says, and stays while the server cannot be asked', async () => {
  const { queue, ids } = await open();
  const ask = vi.spyOn(roomAction, 'getRoomRequestJoinLiveList').mockResolvedValue(listed(3, 0, 4, 3));
  await queue.getRequestUsers();
  expect([ids(), queue.isInJoinRequestLocation(4), queue.isInJoinRequestLocation(0)]).toEqual([[3, 4], 2, -1]);
  await vi.waitFor(() => expect(queue.requestUsers.map(({ nick }) => nick)).toEqual(['N', 'N']));
  ask.mockResolvedValue(new ApiResponse<Json>(500, '稍后再试'));
  await queue.getRequestUsers();
  expect([ids(), toast]).toEqual([[3, 4], ['稍后再试']]);
});

test('how many wait is said once the server has told, and a lost answer is asked for again', async () => {
  vi.useFakeTimers();
  const { queue, ids } = await open();
  vi.spyOn(roomAction, 'getRoomRequestJoinLiveList')
    .mockResolvedValueOnce(new ApiResponse<Json>(-1))
    .mockResolvedValue(listed(3));
  const loading = queue.getRequestUsers();
  await vi.advanceTimersByTimeAsync(10);
  void queue.addUser(of(4)[0] as UserInfo);
  expect(queue.count).toBe('…');
  await vi.advanceTimersByTimeAsync(2000);
  await loading;
  expect([queue.count, ids()]).toEqual([1, [3]]);
  vi.useRealTimers();
});

test('nobody waits on who has left before the server took him in', async () => {
  const { queue } = await open();
  const ask = vi.spyOn(roomAction, 'doBehavior').mockImplementation(async () => {
    await queue.room.leaveRoom();
    return new ApiResponse(0);
  });
  await queue.addUserById(ME);
  await vi.waitFor(() => expect(ask.mock.calls.map(([op]) => op)).toEqual(['add', 'del']));
  expect(toast).toEqual([]);
});

test('whoever comes or goes while the queue is asked for is in his place', async () => {
  const { queue, told, ids } = await open();
  await queue.addUser(of(3)[0] as UserInfo);
  vi.spyOn(roomAction, 'getRoomRequestJoinLiveList').mockImplementation(async () => {
    queue.removeUser(3);
    void queue.addUser(of(5)[0] as UserInfo);
    return listed(3, 4);
  });
  await Promise.all([queue.getRequestUsers(), queue.getRequestUsers()]);
  expect([ids(), told]).toEqual([
    [4, 5],
    ['+3', '-3', '+5'],
  ]);
  expect(roomAction.getRoomRequestJoinLiveList).toHaveBeenCalledOnce();
});

test('whoever asks for the mic stands in the queue where there is one', async () => {
  const { queue, ids } = await open();
  vi.spyOn(roomAction, 'doBehavior').mockResolvedValue(new ApiResponse(0, undefined, {}));
  await askForMic.run(queue.room);
  expect(ids()).toEqual([ME]);
});

test('whoever is refused learns why, also where the app knows of his phone number and the server does not', async () => {
  const { queue, ids } = await open();
  vi.spyOn(roomAction, 'doBehavior').mockResolvedValue(new ApiResponse(908, '请先绑定手机号'));
  await askForMic.run(queue.room);
  await vi.waitFor(() => expect([ids(), toast]).toEqual([[], ['请先绑定手机号']]));
});

test('one asks once, and hosts remove others', async () => {
  const { queue, ids } = await open('ROOMCHAT');
  const behave = vi.spyOn(roomAction, 'doBehavior').mockResolvedValue(new ApiResponse(0, undefined, {}));
  const results = [await queue.addUserById(ME), await queue.addUserById(ME), await queue.cancelUserById(ME)];
  expect([results, toast]).toEqual([
    [true, false, true],
    ['申请成功', '你已在申请列表中,上麦成功才能点歌哦'],
  ]);
  await queue.removeUserById(9); // isn't there
  await queue.addUser(of(9)[0] as UserInfo);
  await queue.removeUserById(9);
  expect(behave.mock.calls.map(([op, , behavior, other]) => [op, behavior, other])).toEqual([
    ['add', 1, undefined],
    ['del', 1, undefined],
    ['del', 2, 9],
  ]);
  expect(ids()).toEqual([]);
});
