import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { JoinLiveUser } from '#/model/join_live_user';
import { CompanyUser } from '#/model/listed_users';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { Update } from '#/platform/stream/types';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, stream, testPhone, testServices } from '../test_room';

const { Added, Deleted } = Update;
const { player } = streamEngine;
let played: Set<string>;
let slow: Set<number>;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  played = new Set();
  slow = new Set();
  vi.spyOn(player, 'start').mockImplementation(async (id) => !!played.add(id));
  vi.spyOn(player, 'stop').mockImplementation((id) => void played.delete(id));
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id = 0) => {
    if (slow.has(id)) await new Promise((done) => setTimeout(done, 20));
    return id === 404 ? undefined : new UserInfo({ id, nick: `N${id}` });
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const seats = (room: RoomController) =>
  room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser?.publisher?.nick ?? '').join();

test.each<[what: string, changes: [type: number, uid: number, pos: number, id?: string][], seated: string]>([
  [
    'who comes is seated and played',
    [
      [Added, 1, 0],
      [Added, 2, 1],
    ],
    'N1,N2,',
  ],
  [
    'who goes while he is looked up is no ghost',
    [
      [Added, 99, 1],
      [Deleted, 99, 1],
    ],
    ',,',
  ],
  [
    'who comes back is there, however long the first look-up takes',
    [
      [Added, 99, 1],
      [Deleted, 99, 1],
      [Added, 99, 1],
    ],
    ',N99,',
  ],
  [
    'an old stream that ends late takes nobody off',
    [
      [Added, 1, 1, 'old'],
      [Added, 1, 1, 'new'],
      [Deleted, 1, 1, 'old'],
    ],
    ',N1,',
  ],
  [
    'nobody sits on two seats',
    [
      [Added, 1, 1, 'old'],
      [Added, 1, 2, 'new'],
    ],
    ',,N1',
  ],
  ['whom the server doesn’t know is seated as his stream names him', [[Added, 404, 2]], ',,U404'],
  [
    'whoever can’t be looked up frees his seat all the same',
    [
      [Added, 404, 2],
      [Deleted, 404, 2],
    ],
    ',,',
  ],
])('%s', async (_what, changes, seated) => {
  slow.add(99);
  const room = await enteredRoom();
  await Promise.all(
    changes.map(([type, uid, pos, id]) =>
      room.streamAgent.watching.onZegoLiveRoomStreamUpdated(type, [stream(uid, pos, id)]),
    ),
  );
  expect(seats(room)).toBe(seated);
  const onLive = room.getOnLiveUsers().map(({ streamId }) => streamId);
  expect([...played]).toEqual(onLive);
});

test('all who were told of are asked for along with the way in, and only those with a seat are heard', async () => {
  const guests = [2, 3, 7].map((id) => new JoinLiveUser({ id, streamId: `stream of ${id}` }));
  const about = { owner: 1, hostStreamId: 'stream of 1', linkUser: Object.fromEntries(guests.entries()) };
  await enteredRoom(about, [stream(1, 0), stream(2, 1), stream(3, 1)]);
  const known = ['stream of 1', 'stream of 2', 'stream of 3'];
  expect(streamEngine.room.login).toHaveBeenCalledWith('r1', '', 2, known);
  expect(vi.mocked(player.stop).mock.calls).toEqual([['stream of 2']]); // user 3 has that seat by now
});

test('whose picture has broken off is shown by his portrait until it is back', async () => {
  vi.spyOn(player, 'createRenderer').mockResolvedValue(5);
  const room = await enteredRoom({ owner: 1 }, [stream(1, 0)]);
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  const { playing } = room.streamAgent;
  const [seat] = room.onLiveUsersController.onLiveItems;
  const isSeen = [
    () => playing.onZegoVideoSizeChangedTo('stream of 1', 360, 480),
    () => playing.onPictureLost('stream of 1'),
    () => playing.onZegoVideoSizeChangedTo('stream of 1', 360, 480),
  ].map((happens) => {
    happens();
    return seat?.streamTextureCanPaint;
  });
  expect(isSeen).toEqual([true, false, true]);
});

test.each([
  ['a guest', 'audience', 1, false],
  ['the host', 'host', 1, true],
  ['a guest', 'audience', 2, true],
] as const)('%s (%s) lists users whom an update of type %d reports: %s', async (_who, role, type, isListed) => {
  vi.useFakeTimers();
  testServices();
  const room = await enteredRoom({ owner: role === 'host' ? 7 : 1 }, [], role);
  const tell = (flag: 1 | 2) => {
    room.streamAgent.watching.onZegoLiveRoomUserUpdate([{ userId: '2', userName: '', flag, role: 2 }], type);
    return vi.advanceTimersByTimeAsync(2000);
  };
  await tell(1);
  expect(room.checkUserInRoom(2)).toBe(isListed);
  await tell(2);
  expect(room.checkUserInRoom(2)).toBe(false);
});

test('an applicant for the mic who leaves the room is none any more', async () => {
  vi.useFakeTimers();
  testServices();
  const room = await enteredRoom({ owner: 7 }, [], 'host');
  const { requestJoinLiveUsersController: applicants } = room;
  applicants.onUserRequestJoinLiveInRoom(new UserInfo({ id: 2 }), false);
  expect(applicants.requestUsers).toHaveLength(1);
  room.streamAgent.watching.onZegoLiveRoomUserUpdate([{ userId: '2', userName: '', flag: 2, role: 2 }], 2);
  await vi.advanceTimersByTimeAsync(2000);
  expect(applicants.requestUsers).toHaveLength(0);
});

test.each([
  ['woman', 'host', 0],
  ['man', 'guest', 1],
] as const)('a %s in a call keeps the own seat, wherever the other one says that he sits', async (_who, role, pos) => {
  testPhone();
  testServices();
  const isHost = role === 'host';
  const room = await enteredRoom({ owner: isHost ? 7 : 1, roomType: 'ROOM_COMPANY' }, [], role);
  if (room.call) room.call.companyUser = new CompanyUser({ id: isHost ? 2 : 7 });
  room.publishing.agree();
  await room.publishing.startSelfPublish('mine', pos, role, true);
  await room.streamAgent.watching.onZegoLiveRoomStreamUpdated(Added, [stream(isHost ? 2 : 1, pos)]);
  expect([room.role, room.onLiveUsersController.getSelfOnLiveUser()?.pos]).toEqual([role, pos]);
});
