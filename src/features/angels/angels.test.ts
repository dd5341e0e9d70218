import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { roomViews } from '#/features/room/shown_later';
import { enteredRoom, stream, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';

let room: RoomController;
let info: Json;
const HOUR = 3600;
const now = () => Dadavav.instance.getServerTimestampInSeconds();
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const entry = (uid: number, received_diamond: number, level = 0) => ({
  ...{ uid, received_diamond, current_level: level, is_angel: level ? 1 : 0 },
  ...{ next_level: Math.min(level + 1, 2), next_level_score: level === 2 ? 0 : 100 },
});

async function hear(kind: Kind, extra: Json) {
  const rcMsg = { targetId: 'r1', senderUserId: '10000' } as ImMessage;
  const told = react(room, new RoomMessageCtrl(rcMsg, new UserInfo({ id: 10_000 }), kind, 'r1', JSON.stringify(extra)));
  await pass(0);
  return told;
}
const enter = async () => {
  room = await enteredRoom(
    { roomType: 'ANGEL', owner: 7 },
    [2, 3, 4, 5].map((uid, i) => stream(uid, i + 1)),
    'host',
  );
  for (const user of room.getInitOnLiveUsers()) room.onLiveUsersController.handleUserJoinLive(user);
  await pass(0);
  return room.angels;
};

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  info = { start_time: 0, count_down_number: 0, receive_rank_list: [] };
  vi.spyOn(roomAction, 'doGetAngelInfo').mockImplementation(async () => new ApiResponse(0, '', info));
  vi.spyOn(DorvZTConfigManager.instance, 'refresh').mockResolvedValue(undefined as never);
  vi.spyOn(roomViews, 'showRoomTurns').mockImplementation(() => new Promise((done) => setTimeout(done, 1000)));
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, portrait: `p${id}` }));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['no game yet', () => [0, 0], 'unableOpen', 0],
  ['a running game', () => [now() - 100, HOUR], 'unableFinish', HOUR - 100],
  ['a game whose time is up', () => [now() - HOUR, HOUR], 'finished', 0],
])('a user who enters the room sees %s', async (_, clock, operation, remaining) => {
  [info.start_time, info.count_down_number] = clock();
  const angels = await enter();
  expect([angels?.operation, angels?.clock.remaining]).toEqual([operation, remaining]);
});

test('the state of the game is asked for again after a lost answer', async () => {
  const answer = new ApiResponse(0, '', {
    start_time: now(),
    count_down_number: HOUR,
    receive_rank_list: [entry(2, 9)],
  });
  vi.mocked(roomAction.doGetAngelInfo).mockResolvedValueOnce(new ApiResponse(-1)).mockResolvedValueOnce(answer);
  const angels = await enter();
  const shown = () => [2, 3].map((uid) => room.liveRanks.getLiveRankByUser(uid).receivedDiamond);
  expect([angels?.isPlaying, ...shown()]).toEqual([false, 0, 0]);
  await pass(2000);
  expect([angels?.isPlaying, ...shown()]).toEqual([true, 9, 0]);
});

test('a game begins after the opening view, and ends with the message of the server', async () => {
  const angels = await enter();
  info = { start_time: now(), count_down_number: HOUR };
  void hear(Kind.openAngelRoom, info);
  await pass(500);
  expect(angels?.isPlaying).toBe(false);
  await pass(1000);
  expect(angels?.isPlaying).toBe(true);
  await hear(Kind.finishAngelRoom, {});
  expect([angels?.operation, angels?.isOperated]).toEqual(['finished', false]);
});

test('gifts from before a game don’t count in it, also where its beginning was missed', async () => {
  await enter();
  const rank = room.liveRanks.getLiveRankByUser(2);
  const gave = (uid: number, diamond: number) => ({ ...entry(2, diamond), guard_list: [{ uid, nick: 'N', diamond }] });
  await hear(Kind.receiveGiftRankStatusChanged, { rank_list: [gave(8, 900)] });
  info = { start_time: now(), count_down_number: HOUR, receive_rank_list: [gave(9, 10)] };
  room.tell('onMessagesMissed');
  await pass(0);
  expect([rank.receivedDiamond, ...rank.rankUsers.map(({ uid }) => uid)]).toEqual([10, 9]);
});

test('after a lost connection the game is over if it has ended meanwhile', async () => {
  info = { start_time: now(), count_down_number: HOUR };
  const angels = await enter();
  info = { start_time: 0, count_down_number: HOUR };
  room.tell('onMessagesMissed');
  await pass(0);
  expect([angels?.operation, angels?.clock.remaining]).toEqual(['finished', 0]);
});

test('the leading guest wears the crown from the first gift, and an angel in the lead lets the owner finish the game', async () => {
  info = { start_time: now(), count_down_number: HOUR };
  const angels = await enter();
  await hear(Kind.receiveGiftRankStatusChanged, { rank_list: [entry(3, 0), entry(2, 0)] });
  expect([angels?.markOf(3), angels?.operation]).toEqual([{ leads: false, level: 0 }, 'unableFinish']);
  await hear(Kind.receiveGiftRankStatusChanged, { rank_list: [entry(2, 600, 1), 'broken', entry(3, 0)] });
  expect([angels?.markOf(2), angels?.operation]).toEqual([{ leads: true, level: 1 }, 'waitingFinish']);
  await hear(Kind.receiveGiftRankStatusChanged, { owner: entry(7, 5) });
  expect(angels?.angelRankList.map(({ uid }) => uid)).toEqual([2, 3]);
});

test('a film plays for each angel who is still on the mic, another one for angels with a guard', async () => {
  const film = (name: string) => new GiftModel({ name });
  const names = ['v1_single', 'v1_double', 'v2_single', 'v2_double'];
  const films = Object.fromEntries(names.map((name) => [name, film(name)]));
  DorvZTConfigManager.instance.angelRoomEffectResMap = films;
  await enter();
  const enqueue = vi.spyOn(room.effects.giftDispatcher, 'enqueue').mockImplementation(() => true);
  const angel_list = [
    null,
    { user_id: 99 },
    { user_id: 2, user_angel_level: 2, guard_info: { user_id: 8 } },
    { user_id: 3 },
  ];
  await hear(Kind.finishAngelRoom, { angel_list });
  const played = enqueue.mock.calls.map(([{ giftData, senderAvatar }]) => [(giftData as GiftModel).name, senderAvatar]);
  expect(played).toEqual([
    ['v2_double', 'p8'],
    ['v1_single', undefined],
  ]);
});
