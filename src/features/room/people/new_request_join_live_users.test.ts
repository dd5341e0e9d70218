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
