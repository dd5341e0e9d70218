import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { RoomAgent } from '#/features/room/room_agent';
import { stream } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { Update } from '#/platform/stream/types';
import { enteredCall, HE, SHE, STRANGER } from './test_call';

const LOST = '无法连接到视频通话服务器，通话已结束，请稍后重试';
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(async () => {
  vi.useRealTimers();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('time counts once both are there', async () => {
  const { call, comes } = await enteredCall();
  await pass(20);
  expect(call.callSeconds.value).toBe(0);
  await comes();
  await pass(5.5);
  expect(call.callSeconds.value).toBe(5);
});

test.each([true, false])(
  'she is asked after half a minute whether to hang up, unless he has come: %s',
  async (hasCome) => {
    const { room, comes } = await enteredCall();
    const ask = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
    await pass(30);
    expect(ask).not.toHaveBeenCalled();
    if (hasCome) await comes();
    await pass(2);
    expect(ask).toHaveBeenCalledTimes(hasCome ? 0 : 1);
    expect(room.isRegistered).toBe(hasCome);
  },
);

test.each<[code: number, isOver: boolean]>([
  [1509, true],
  [1510, true],
  [1, false],
  [-1, false],
])('a heartbeat answered with %i', async (code, isOver) => {
  const { room, comes } = await enteredCall();
  await comes();
  room.roomInfo.heartBeatInterval = 0; // a newer record needn't tell it again
  vi.mocked(roomAction.doPostHeartBeat).mockResolvedValue(new ApiResponse(code));
  await pass(11);
  expect(room.isRegistered).toBe(!isOver);
});

test.each([
  [HE, 1, true],
  [HE, -1, false],
  [STRANGER, 1, false],
])('%i leaves the room, %i s from when she came', async (uid, seconds, isOver) => {
  const { room, comes } = await enteredCall();
  await comes();
  vi.spyOn(room.messageAgent, 'enteredAt', 'get').mockReturnValue(Date.now());
  const sentTime = Date.now() + seconds * 1000;
  const rcMsg = { targetId: 'r1', senderUserId: String(uid), messageUId: `m${uid}`, sentTime };
  const said = new RoomMessageCtrl(rcMsg as ImMessage, new UserInfo({ id: uid }), Kind.leaveChatRoom, 'r1', '{}');
  room.messageAgent.handleRoomMessageReceived(said, 0, false, false);
  await pass(1);
  expect(room.isRegistered).toBe(!isOver);
});

test.each([
  [2, false],
  [10, true],
])('her stream is away for %i seconds', async (seconds, isOver) => {
  const { room, comes, goes } = await enteredCall('guest');
  await comes();
  await goes();
  await pass(seconds);
  if (!isOver) await comes();
  await pass(10);
  expect(room.isRegistered).toBe(!isOver);
});

type Call = Awaited<ReturnType<typeof enteredCall>>;
const serverCloses = ({ room }: Call) => room.closing.handleCloseLiveRoom('r1', 'l1');

test.each<[what: string, role: 'host' | 'guest', end: (call: Call) => unknown, toast: string[]]>([
  ['her line breaks', 'guest', ({ goes }) => goes(), ['通话已结束']],
  ['his line breaks, and the server gives him up', 'host', serverCloses, []],
  ['he has no way to the room', 'guest', ({ room }) => room.streamAgent.onZegoLiveRoomDisconnect(1), [LOST]],
  ['she has none', 'host', ({ room }) => room.streamAgent.onZegoLiveRoomDisconnect(1), [LOST]],
  ['she hangs up', 'guest', serverCloses, ['通话已结束']],
  ['she hangs up here', 'host', ({ call }) => call.hangUp(), []],
  [
    'the heartbeat says so',
    'guest',
    () => vi.mocked(roomAction.doPostHeartBeat).mockResolvedValue(new ApiResponse(1509)),
    ['通话已结束'],
  ],
])('a call is over where %s, and the %s reads why', async (_, role, end, told) => {
  const call = await enteredCall(role);
  await call.comes();
  await pass(30);
  call.toast.length = 0;
  void end(call);
  await pass(12);
  expect([call.room.isRegistered, call.toast]).toEqual([false, told]);
});

test('a stranger who sends a stream into their room takes nobody’s place', async () => {
  const { room, comes } = await enteredCall('guest');
  await comes();
  for (const pos of [0, 1])
    await room.streamAgent.watching.onZegoLiveRoomStreamUpdated(Update.Added, [stream(STRANGER, pos)]);
  expect(room.getOnLiveUsers().map(({ publisher }) => publisher?.id)).toEqual([SHE, HE]);
});
