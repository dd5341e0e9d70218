import { afterEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { RoomAgent } from './room_agent';
import { type RegisterRoomControllerResult, RoomController } from './room_controller';
import { testRoom } from './test_room';

const enter = async (roomId: string, about: object = {}) => {
  const room = testRoom({ roomId, ...about });
  await RoomAgent.registerRoomController(room);
  return room;
};
const rooms = () => [
  [...RoomAgent.registeredRoomControllerMap.keys()].join(),
  [...RoomAgent.joinedRoomControllerMap.keys()].join(),
];

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the latest room is the one that began to be joined last', async () => {
  expect(RoomAgent.getLatestJoinRoom()).toBeUndefined();
  const [a, b] = [await enter('a'), await enter('b')];
  expect(RoomAgent.getLatestJoinRoom()).toBe(b);
  a.joinRoomTimestamp = b.joinRoomTimestamp;
  expect(RoomAgent.getLatestJoinRoom()).toBe(a);
  await a.leaveRoom();
  expect([RoomAgent.getLatestJoinRoom(), RoomAgent.getLatestRegisterRoom()]).toEqual([b, b]);
});

test('a room can’t be joined twice, and one without an id not at all', async () => {
  const first = await enter('a');
  const second = testRoom({ roomId: 'a' });
  expect(await RoomAgent.registerRoomController(second)).toEqual({ errorCode: -1, errorMsg: '重复加入同一个直播间' });
  expect(await RoomAgent.registerRoomController(testRoom({}))).toMatchObject({ errorMsg: '传入直播间参数异常' });
  expect(second.joinRoom).not.toHaveBeenCalled();

  RoomAgent.unregisterRoomController(second);
  expect(RoomAgent.checkUserInRoom('a')).toBe(first);
});

test.each<[string, () => Promise<RegisterRoomControllerResult>, errorMsg: string]>([
  ['is refused', async () => ({ errorCode: 1003, errorMsg: '你已被踢出该房间' }), '你已被踢出该房间'],
  ['fails', () => Promise.reject(new Error('offline')), '网络异常'],
])('a room whose join %s is there to be left', async (_how, join, errorMsg) => {
  const room = testRoom({ roomId: 'a' });
  room.joinRoom.mockImplementation(join);
  expect(await RoomAgent.registerRoomController(room)).toMatchObject({ errorMsg });
  expect(rooms()).toEqual(['a', '']);
  expect(await RoomAgent.leaveAllRoom()).toBe(true);
  expect(rooms()).toEqual(['', '']);
});

test.each([0, -1])('whoever leaves while joining is left in no room, joined with code %i', async (errorCode) => {
  const room = testRoom({ roomId: 'a' });
  let answer = (_: RegisterRoomControllerResult) => {};
  room.joinRoom.mockReturnValue(new Promise((done) => (answer = done)));
  const joining = RoomAgent.registerRoomController(room, 'token', true);
  expect(room.joinRoom).toHaveBeenCalledWith('audience', 'token', true);

  expect(await RoomAgent.leaveAllRoom()).toBe(true);
  const again = await enter('a');
  answer({ errorCode, errorMsg: '' });
  expect(await joining).toEqual({ errorCode, errorMsg: '' });
  expect(room.leaveRoom).toHaveBeenCalledOnce();
  expect(RoomAgent.checkUserInRoom('a')).toBe(again);
});

test('leaves all rooms, whatever happens in one of them', async () => {
  expect(await RoomAgent.leaveAllRoom()).toBe(false);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  const broken = registry.put(await enter('a', { roomType: 'ROOMCHAT', owner: 7 }), 'a');
  broken.leaveRoom.mockRejectedValue(new Error('offline'));
  const others = [await enter('b', { roomType: 'ROOMCHAT', owner: 8 }), await enter('c', { owner: 7 })];

  expect(await RoomAgent.leaveAllRoom({ deleteRoomController: true })).toBe(true);
  expect(rooms()).toEqual(['', '']);
  for (const room of [broken, ...others]) expect(room.leaveRoom).toHaveBeenCalledOnce();
  expect([registry.find(RoomController, 'a'), broken.closed]).toEqual([undefined, true]);
});

test('a room whose server is slow bars the way into no other', async () => {
  vi.useFakeTimers();
  const slow = await enter('a');
  slow.leaveRoom.mockReturnValue(new Promise(() => {}));
  const leaving = RoomAgent.leaveAllRoom();
  await vi.advanceTimersByTimeAsync(2000);
  expect([await leaving, ...rooms()]).toEqual([true, '', '']);
});

test('finds who is on a mic in any of the rooms', async () => {
  const [a] = [await enter('a'), await enter('b')];
  a.sit(7);
  expect(RoomAgent.checkUserOnLiveInRoom(7)?.roomInfo).toBe(a.roomInfo);
  expect([8, 0, undefined].map(RoomAgent.checkUserOnLiveInRoom)).toEqual([undefined, undefined, undefined]);
});

test('tells each listener once, also when one takes itself away', () => {
  const last = { onCurrentUserJoinLive: vi.fn() };
  const first = {
    onCurrentUserJoinLive: vi.fn((): void => ends[0]?.()),
  };
  const ends = [first, last, last].map((listener) => RoomAgent.ownMic.add(listener));
  RoomAgent.ownMic.tell('onCurrentUserJoinLive');
  RoomAgent.ownMic.tell('onCurrentUserJoinLive');
  RoomAgent.ownMic.tell('onCurrentUserOffLive');
  expect([first, last].map(({ onCurrentUserJoinLive: { mock } }) => mock.calls.length)).toEqual([1, 2]);
  ends[1]?.();
});
