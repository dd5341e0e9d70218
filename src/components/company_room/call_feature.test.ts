import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/modal_dialog';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { RoomAgent } from '#/control/room/room_agent';
import { enteredRoom, stream, testPhone, testServices } from '#/control/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { CompanyUser } from '#/model/listed_users';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { Update } from '#/platform/stream/types';

const [SHE, HE, STRANGER] = [1, 7, 9];
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: SHE, gender: 1, session: 's' });
  testPhone();
  testServices();
  vi.spyOn(roomAction, 'doPostHeartBeat').mockResolvedValue(new ApiResponse(0));
});
afterEach(async () => {
  vi.useRealTimers();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** She has opened the room, and he may be there. */
async function opened() {
  const about = { roomType: 'ROOM_COMPANY', owner: SHE, heartBeatInterval: 10 };
  const room = await enteredRoom(about, [], 'host');
  const { call } = room;
  if (!call) throw new Error('it is no room for two');
  call.companyUser = new CompanyUser({ id: HE });
  await room.publishing.startSelfPublish('hers', 0, 'host', true);
  const change = (type: number, uid: number) =>
    room.streamAgent.watching.onZegoLiveRoomStreamUpdated(type, [stream(uid, 1)]);
  return { room, call, comes: () => change(Update.Added, HE), goes: () => change(Update.Deleted, HE) };
}

test('time counts once both are there', async () => {
  const { call, comes } = await opened();
  await pass(20);
  expect(call.callSeconds.value).toBe(0);
  await comes();
  await pass(5.5);
  expect(call.callSeconds.value).toBe(5);
});

test('she is asked after half a minute without him, also when he has been there', async () => {
  const { room, comes, goes } = await opened();
  const ask = vi.spyOn(dialogs, 'showModalDialog').mockResolvedValue(true);
  await pass(29);
  await comes();
  await pass(60);
  expect(ask).not.toHaveBeenCalled();
  await goes();
  await pass(30);
  expect(ask).not.toHaveBeenCalled();
  await pass(2);
  expect(ask).toHaveBeenCalledOnce();
  expect(room.isRegistered).toBe(false);
});

test.each<[code: number, isOver: boolean]>([
  [1509, true],
  [1510, true],
  [1, false],
  [-1, false],
])('a heartbeat answered with %i', async (code, isOver) => {
  const { room, comes } = await opened();
  await comes();
  vi.mocked(roomAction.doPostHeartBeat).mockResolvedValue(new ApiResponse(code));
  await pass(11);
  expect(room.isRegistered).toBe(!isOver);
});

test.each([
  [HE, true],
  [STRANGER, false],
])('%i leaves the room', async (uid, isOver) => {
  const { room, comes } = await opened();
  await comes();
  const rcMsg = { targetId: 'r1', senderUserId: String(uid), messageUId: `m${uid}`, sentTime: Date.now() + 1000 };
  const said = new RoomMessageCtrl(rcMsg as ImMessage, new UserInfo({ id: uid }), Kind.leaveChatRoom, 'r1', '{}');
  room.messageAgent.handleRoomMessageReceived(said, 0, false, false);
  await pass(1);
  expect(room.isRegistered).toBe(!isOver);
});
