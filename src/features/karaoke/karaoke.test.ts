import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { ChatRoomSlotAndOnlineController } from './strip_feature';

const [ME, OWNER] = [7, 1];
const SLOTS = 1;
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;
let asked: string[];
let record: Json;

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 1, session: 's' });
  phone = testPhone();
  services = testServices();
  asked = [];
  record = { slots: seats(), game_type: 'chat' };
  vi.spyOn(auctionAction, 'doUpdateRole').mockImplementation(async (_game, op, uid, _live, _role, { slot } = {}) => {
    asked.push(`${op} ${uid} ${slot}`);
    return new ApiResponse(0);
  });
  vi.spyOn(chatRoomAction, 'doGetChatRoomConfig').mockResolvedValue(new ApiResponse(0, '', {}));
  vi.spyOn(chatRoomAction, 'doGetChatRoomInfo').mockImplementation(async () => new ApiResponse(0, '', record));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** Who has the slots 0, 1 and 2. */
const seats = (...uids: number[]) =>
  Object.fromEntries([0, 1, 2].map((at) => [at, uids[at] ? { id: uids[at] } : null]));

async function open(owner = OWNER) {
  const room = await enteredRoom(
    { owner, roomType: 'ROOMCHAT', hostStreamId: 'host' },
    [],
    owner === ME ? 'host' : 'audience',
  );
  await vi.advanceTimersByTimeAsync(10);
  const { chatRoom } = room;
  if (!chatRoom) throw new Error('no chat room');
  const hear = async (type: number, data: Json) => {
    chatRoom.handleUpdateChatRoomInfo({ type, data });
    await vi.advanceTimersByTimeAsync(10);
  };
  const isOnMic = () => !!room.checkUserOnLive(ME);
  return { room, chatRoom, slots: chatRoom.slots, hear, isOnMic };
}

test.each([
  ['a guest', OWNER],
  ['the owner', ME],
])('%s is on the mic as long as he has a slot', async (_who, owner) => {
  const { room, hear, isOnMic } = await open(owner);
  for (const [slots, expected] of [
    [seats(ME), true],
    [seats(ME, 2), true],
    [seats(0, 2), false],
    [seats(0, 2, ME), true],
    [{}, false],
  ] as const) {
    room.publishing.isWilling = true;
    await hear(SLOTS, { slots });
    expect(isOnMic()).toBe(expected);
  }
  expect(asked).toEqual([]);
});

test('news of other slots don’t disturb somebody on his way, and nobody is heard whose slot is gone', async () => {
  let permit = (_isPermitted: boolean) => {};
  const answer = () =>
    new Promise<boolean>((done) => {
      permit = done;
    });
  const ask = vi.spyOn(permissionUtil, 'checkPublishPermission').mockImplementation(answer);
  const { hear, isOnMic } = await open();
  await hear(SLOTS, { slots: seats(ME) });
  await hear(SLOTS, { slots: seats(ME, 2) });
  expect(ask).toHaveBeenCalledTimes(1);
  await hear(SLOTS, { slots: seats(0, 2) });
  permit(true);
  await vi.advanceTimersByTimeAsync(10);
  expect([isOnMic(), asked]).toEqual([false, []]);
});

test.each([
  ['a guest', OWNER],
  ['the owner', ME],
])('%s whose slot is gone when his connection is back isn’t on air, and can come again', async (_who, owner) => {
  const { room, hear, isOnMic } = await open(owner);
  room.publishing.agree();
  await hear(SLOTS, { slots: seats(ME) });
  vi.mocked(streamEngine.room.login).mockResolvedValueOnce({ code: 1, streams: [] });
  void room.recovery.onLiveRoomDisconnect(1);
  await vi.advanceTimersByTimeAsync(5000);
  await hear(SLOTS, { slots: seats() }); // messages are back before the streams
  await vi.advanceTimersByTimeAsync(10_000);
  expect(isOnMic()).toBe(false);
  room.publishing.agree();
  await hear(SLOTS, { slots: seats(ME) });
  expect(isOnMic()).toBe(true);
});

test.each([
  ['a guest', OWNER],
  ['the owner', ME],
])('%s who taps 下麦 is silent at once, before any server answers', async (_who, owner) => {
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  const { room, slots, hear, isOnMic } = await open(owner);
  room.publishing.agree();
  await hear(SLOTS, { slots: seats(ME) });
  expect([...phone.inUse]).toContain('microphone');
  vi.mocked(auctionAction.doUpdateRole).mockImplementation((_game, op, uid, _live, _role, { slot } = {}) => {
    asked.push(`${op} ${uid} ${slot}`);
    return new Promise(() => {});
  });
  void slots.handleChatRoomUserOffLiveDialog(new UserInfo({ id: ME }), 'management');
  await vi.advanceTimersByTimeAsync(10);
  expect([isOnMic(), [...phone.inUse], asked]).toEqual([false, [], [`del ${ME} 0`]]);
});

test('whoever refuses the microphone keeps his slot, and isn’t asked for it again', async () => {
  const ask = vi.spyOn(permissionUtil, 'checkPublishPermission').mockResolvedValue(false);
  const { hear, isOnMic } = await open();
  await hear(SLOTS, { slots: seats(ME) });
  await hear(SLOTS, { slots: seats(ME, 2) });
  expect([isOnMic(), ask.mock.calls.length, asked]).toEqual([false, 1, []]);
  expect(services.toast).toEqual(['未开启相机和麦克风权限，无法开启直播']);
});

test('a slot goes back that can’t be used, and once when its user leaves', async () => {
  const { room, hear } = await open();
  services.server.link = { errorCode: 1006 };
  await hear(SLOTS, { slots: seats(0, ME) });
  expect(asked).toEqual([`del ${ME} 1`]);
  services.server.link = { streamId: 'mine', position: 2 };
  await hear(SLOTS, { slots: seats() });
  await hear(SLOTS, { slots: seats(0, 0, ME) });
  await room.exits.handleGuestLeaveRoom();
  expect(asked).toEqual([`del ${ME} 1`, `del ${ME} 2`]);
});

test('a slot that can neither be used nor given back is still his to speak from', async () => {
  const { slots, hear, isOnMic } = await open();
  services.server.link = { errorCode: -1 };
  vi.mocked(auctionAction.doUpdateRole).mockResolvedValueOnce(new ApiResponse(-1));
  await hear(SLOTS, { slots: seats(0, ME) });
  expect(isOnMic()).toBe(false);
  services.server.link = { streamId: 'mine', position: 2 };
  await slots.chatStartSelfPublish();
  expect(isOnMic()).toBe(true);
  expect(vi.mocked(roomAction.doConfirmJoinLive).mock.lastCall?.[2]).toEqual({ isFree: true });
});

test('a slot is given away whose user isn’t on the mic only if none is empty', async () => {
  const { slots, hear } = await open();
  await hear(SLOTS, { slots: seats(OWNER, 2) });
  expect(slots.getNullSlot()).toBe('2');
  await hear(SLOTS, { slots: seats(OWNER, 2, 3) });
  expect(slots.getNullSlot()).toBe('0');
  await hear(SLOTS, { slots: {} });
  expect(await slots.handleAcceptUserJoinLive(new UserInfo({ id: 4 }))).toBe(false);
  expect(services.toast).toEqual(['暂无空麦位']);
});

test('a message changes the part that it names, and songs are only heard of where people sing', async () => {
  const { room, chatRoom, hear } = await open();
  const tell = vi.spyOn(room, 'tell');
  const song = { next_song_info: { id: 1, sing_uid: 2 } };
  await hear(4, song);
  await hear(6, { background: { id: 3, url: '' }, topic: { topic: 'x' } });
  await hear(2, { host_list: [{ id: ME }] });
  expect([chatRoom.strip.singUid, chatRoom.background.id, chatRoom.topic, chatRoom.currentUserIsManager]).toEqual([
    0,
    0,
    undefined,
    true,
  ]);
  expect(tell).not.toHaveBeenCalled();
  await hear(0, { game_type: 'ktv' });
  await hear(4, song);
  expect(chatRoom.strip.singUid).toBe(2);
  await hear(0, { game_type: 'chat' });
  expect([chatRoom.strip.singUid, tell.mock.calls.map(([event]) => event)]).toEqual([
    0,
    ['onGameChange', 'onNextSong', 'onGameChange'],
  ]);
});

test('everybody stands in the strip once', () => {
  const [a, b, c] = [1, 2, 3].map((id) => new UserInfo({ id })) as [UserInfo, UserInfo, UserInfo];
  const ids = (users: readonly UserInfo[]) => users.map(({ id }) => id);
  const room = { chatRoom: { slots: { slotUsers: [a, b] } }, onlineUsersController: { onlineUsers: [c, b, a] } };
  const strip = new ChatRoomSlotAndOnlineController(room as never);
  const placed = (singUid: number) => {
    strip.updateSongUser(singUid);
    return Object.values(strip.people).map(ids);
  };
  expect([placed(0), placed(2), placed(3)]).toEqual([
    [[], [1, 2], [3]],
    [[2], [1], [3]],
    [[], [1, 2], [3]],
  ]);
});
