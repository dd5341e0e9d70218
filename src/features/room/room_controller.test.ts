import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import { ztAction } from '#/api/dorv_zt_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { RoomScene, ShowFlag } from '#/model/room_scene';
import { UserInfo } from '#/model/user';
import { HideInfo, UserNobleInfo } from '#/model/user_details';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { shouldShownInOnlineUserList } from './people/online_users';
import { RoomAgent } from './room_agent';
import { type LeaveRoomOptions, RoomController } from './room_controller';
import { roomViews } from './shown_later';
import { enteredRoom, stream } from './test_room';

const answer = (data?: object, code = 0, message?: string) => new ApiResponse(code, message, data as Json);
const told = { room_id: 'r1', live_id: 'l1', room_type: 'LIVE', owner: 1, token: 'new', action_token: 'proof' };

/** What the app does, in this order. */
let steps: string[];

beforeEach(() => {
  steps = [];
  const me = new UserInfo({ id: 7, nick: '江一舟', gender: 2, session: 's' });
  Dadavav.instance.currentLogonUser = me;
  const note = <T>(step: string, result: T) => {
    return async () => {
      steps.push(step);
      return result;
    };
  };
  vi.spyOn(roomAction, 'doJoin').mockImplementation(note('server lets in', answer(told)));
  vi.spyOn(roomAction, 'doLeaveRoom').mockImplementation(note('server lets out', answer()));
  vi.spyOn(roomAction, 'doCloseRoom').mockImplementation(note('server closes', answer()));
  vi.spyOn(roomAction, 'doReportLiveStatusException').mockImplementation(note('report', null));
  vi.spyOn(userAction, 'doCheckUserInGroup').mockResolvedValue(answer([]));
  vi.spyOn(userAction, 'doGetCurrentUserActivityResource').mockImplementation(note('decorations', undefined));
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(answer());
  vi.spyOn(configAction, 'doGetRoomWidgets').mockResolvedValue(answer());
  vi.spyOn(streamEngine.room, 'login').mockImplementation(note('streams', { code: 0, streams: [] }));
  vi.spyOn(streamEngine.room, 'logout').mockImplementation(note('streams end', true));
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(ConnectionStatus.Connected);
  vi.spyOn(imClient, 'joinChatRoom').mockImplementation(() => void steps.push('messages'));
  vi.spyOn(imClient, 'quitChatRoom').mockImplementation(() => void steps.push('messages end'));
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, _room, content) => {
    steps.push(`says ${RoomMessageCtrlType[JSON.parse(JSON.parse(content.encode()).body).ctrl]}`);
    return null;
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  UserRelationshipManager.instance.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

const open = (about: Partial<RoomInfo> = {}, role: 'host' | 'audience' = 'audience') =>
  new RoomController(new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE', token: 'old', ...about }), role);

const enter = ['server lets in', 'streams', 'messages'];
const leave = ['streams end', 'server lets out', 'says leaveChatRoom', 'messages end'];

test.each<[who: string, room: () => RoomController, options: LeaveRoomOptions, steps: string[]]>([
  ['a viewer', open, {}, [...enter, ...leave]],
  [
    'the host',
    () => open({ owner: 7 }, 'host'),
    {},
    ['decorations', ...enter, 'streams end', 'server closes', 'says closeLiveRoom', 'messages end'],
  ],
  ['a host who leaves it open', () => open({}, 'host'), { needCloseRoom: false }, [...enter, ...leave]],
])('%s enters and leaves step by step', async (_who, make, options, expected) => {
  const room = make();
  expect(await RoomAgent.registerRoomController(room)).toEqual({ errorCode: 0, errorMsg: '' });
  expect([room.roomInfo.token, room.actionAgent.actionToken]).toEqual(['old', 'proof']);
  await vi.waitFor(() => expect(configAction.doGetRoomWidgets).toHaveBeenCalledWith('LIVE', 0));
  expect(await room.leaveRoom(options)).toBe(true);
  expect(await room.leaveRoom(options)).toBe(false);
  expect(steps).toEqual(expected);
});

test('a server that is silent holds up neither leaving nor entering again, and its late answer takes nobody out', async () => {
  let answerLate = (_: ApiResponse) => {};
  vi.mocked(roomAction.doJoin).mockReturnValueOnce(new Promise((done) => (answerLate = done)));
  const room = open();
  const joining = RoomAgent.registerRoomController(room);
  await vi.waitFor(() => expect(roomAction.doJoin).toHaveBeenCalled());
  await room.leaveRoom();
  const again = open();
  expect(await RoomAgent.registerRoomController(again)).toMatchObject({ errorCode: 0 });
  answerLate(answer(told));
  await joining;
  expect(steps).toEqual(enter);

  await again.leaveRoom();
  expect(steps).toEqual([...enter, ...leave]);
});

test('a host need not wait for long for what she wears', async () => {
  vi.useFakeTimers();
  vi.mocked(userAction.doGetCurrentUserActivityResource).mockReturnValue(new Promise(() => {}));
  const entering = RoomAgent.registerRoomController(open({ owner: 7 }, 'host'));
  await vi.advanceTimersByTimeAsync(3000);
  expect(await entering).toMatchObject({ errorCode: 0 });
});

test('what fails on the way out holds up nothing', async () => {
  const room = open();
  await RoomAgent.registerRoomController(room);
  steps = [];
  vi.mocked(streamEngine.room.logout).mockRejectedValue(new Error('lost'));
  vi.mocked(roomAction.doLeaveRoom).mockRejectedValue(new Error('offline'));
  await room.leaveRoom();
  expect(steps).toEqual(['says leaveChatRoom', 'messages end']);
});

test.each<[what: string, refuse: () => unknown, result: object, left: string[]]>([
  [
    'the server',
    () => vi.mocked(roomAction.doJoin).mockResolvedValue(answer(undefined, 1003, '你已被踢出该房间')),
    { errorCode: 1003, errorMsg: '你已被踢出该房间' },
    [],
  ],
  [
    'an answer without a room',
    () => vi.mocked(roomAction.doJoin).mockResolvedValue(answer()),
    { errorCode: -1, errorMsg: '网络异常' },
    [],
  ],
  [
    'the streams',
    () => vi.mocked(streamEngine.room.login).mockResolvedValue({ code: 5, streams: [] }),
    { errorCode: 5, errorMsg: '网络异常，请稍后重试' },
    ['server lets out', 'says leaveChatRoom'],
  ],
])('whom %s keeps out leaves only what he had reached', async (_what, refuse, result, left) => {
  refuse();
  const room = open();
  expect(await RoomAgent.registerRoomController(room)).toMatchObject(result);
  steps = [];
  await room.leaveRoom();
  expect(steps).toEqual(left);
});

test('one seat has one user: whoever published last', async () => {
  const since = (publish_start_at: number, pos: number) => ({ extraInfo: JSON.stringify({ pos, publish_start_at }) });
  const room = await enteredRoom({}, [
    { ...stream(2, 1), ...since(20, 1) },
    { ...stream(3, 1), ...since(10, 1) },
    stream(4, 5),
  ]);
  expect(room.getInitOnLiveUsers().map(({ streamId }) => streamId)).toEqual(['stream of 2']);
});

test('a newer record keeps what the server doesn’t tell again; a failure changes nothing', async () => {
  const creator = new UserInfo({ id: 1, nick: '红娘晓月' });
  const room = await enteredRoom({ creator, token: 'old', linkCard: 3, linkFree: 30 });
  const listener = { onRoomInfoUpdated: vi.fn() };
  for (let i = 0; i < 2; i++) room.record.registerRoomInfoChangedListener(listener);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(2);
  const ask = vi
    .spyOn(roomAction, 'doGetRoomInfo')
    .mockResolvedValue(answer({ ...told, notice: '新公告', creator: { id: 1 } }));
  await room.record.handleRoomInfoUpdate();
  expect(room.roomInfo).toMatchObject({ notice: '新公告', token: 'old', linkCard: 2, linkFree: 30, creator });
  ask.mockResolvedValue(answer(undefined, 500));
  await room.record.handleRoomInfoUpdate();
  expect(room.roomInfo.notice).toBe('新公告');
  expect(listener.onRoomInfoUpdated).toHaveBeenCalledOnce();
});

test('what the host saves while the record is asked for stays', async () => {
  const room = await enteredRoom({ notice: '旧公告' });
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(2);
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(answer({ ...told, notice: '旧公告', room_name: '新房名' }));
  const renewing = room.record.handleRoomInfoUpdate();
  room.record.handleRoomInfoChanged({ notice: '新公告' });
  await renewing;
  expect(room.roomInfo).toMatchObject({ notice: '新公告', roomName: '新房名' });
});

test('a scene that began while nobody could hear of it brings its gifts', async () => {
  const room = await enteredRoom();
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(answer({ ...told, show_flag: { room_scene: 1 } }));
  const load = vi.spyOn(room.gifts.wall, 'loadGiftListData').mockResolvedValue();
  for (let i = 0; i < 2; i++) await room.record.handleRoomInfoUpdate();
  expect(load).toHaveBeenCalledOnce();
});

let messages = 0;
function say(room: RoomController, uid: number, kind: RoomMessageCtrlType, extra: object = {}, target = 'r1') {
  const sent = { senderUserId: String(uid), messageUId: `m${++messages}`, sentTime: Date.now() + 1000 };
  const rcMsg = { targetId: 'r1', ...sent } as ImMessage;
  const message = new RoomMessageCtrl(
    rcMsg,
    new UserInfo({ id: uid, nick: `N${uid}` }),
    kind,
    target,
    JSON.stringify(extra),
  );
  room.messageAgent.handleRoomMessageReceived(message, 0, false, false);
  return message;
}

test('only the host changes the room, and only this one', async () => {
  const room = await enteredRoom({ owner: 1 });
  const change = (uid: number, notice: string, about: object = {}) =>
    say(room, uid, RoomMessageCtrlType.changeLiveRoomInfo, { notice, change_type: 1, ...about });
  change(1, '欢迎');
  change(2, '假的');
  change(1, '别的直播', { live_id: 'l2' });
  change(1, '给别人的', { to_uids: [8] });
  expect(room.roomInfo.notice).toBe('欢迎');
  vi.spyOn(roomViews, 'showRoomTurns').mockResolvedValue();
  say(room, 1, RoomMessageCtrlType.changeRoomScene, { scene: 1 });
  expect(room.roomScene).toBe(RoomScene.birthday);
});

test('whoever says something is there, until he leaves', async () => {
  const room = await enteredRoom({ owner: 1 });
  const present = () => room.onlineUsersController.onlineUsers.map(({ id }) => id);
  for (const uid of [2, 3, 2, 1]) say(room, uid, RoomMessageCtrlType.soundEmoji);
  expect(present()).toEqual([3, 2]);
  say(room, 3, RoomMessageCtrlType.leaveChatRoom);
  expect(present()).toEqual([2]);
});

const noble = { nobleInfo: new UserNobleInfo({ noble: 2 }) };
const hidden = { ...noble, hideInfo: new HideInfo({ hideSelf: 1 }) };

test.each<[who: string, user: Partial<UserInfo>, roomTypes: string[]]>([
  ['a guest', { id: 2 }, ['LIVE', 'PRIVATE', 'ROOMCHAT']],
  ['the host', { id: 1 }, ['ROOMCHAT']],
  ['a noble', { id: 2, ...noble }, ['LIVE', 'PRIVATE', 'ROOMCHAT']],
  ['a noble who hides', { id: 2, ...hidden }, ['PRIVATE']],
  ['an administrator', { id: 2, userFlag: 8 }, []],
  ['the house', { id: settings.officialAccount }, []],
])('%s is listed where he should be', (_who, user, expected) => {
  const isListed = (roomType: string) =>
    shouldShownInOnlineUserList(new UserInfo(user), new RoomInfo({ owner: 1, roomType }));
  expect(['LIVE', 'PRIVATE', 'ROOMCHAT'].filter(isListed)).toEqual(expected);
});

/** The greeting that a new viewer gets in the host's name. */
async function greeting(about: Partial<RoomInfo> = {}, seats: number[] = []) {
  vi.useFakeTimers();
  const lines: unknown[] = [];
  const room = open({ owner: 1, ...about });
  vi.spyOn(room.messageController, 'onLiveRoomMsgReceived').mockImplementation((row) => void lines.push(row));
  await RoomAgent.registerRoomController(room, '', true);
  for (const pos of seats) await room.streamAgent.watching.onZegoLiveRoomStreamUpdated(2001, [stream(20 + pos, pos)]);
  await vi.advanceTimersByTimeAsync(1100);
  await room.leaveRoom();
  return lines.flatMap((row) => (row as { text?: string }).text ?? []).join();
}

test.each([
  [2, [], '你喜欢什么类型的男生？上麦了我帮你介绍哦~'],
  [2, [2], '你好呀，有什么喜欢的异性可以告诉我呦'],
  [2, [1], '男嘉宾是你喜欢的类型嘛？上麦来聊一聊吧！'],
  [1, [2], '男嘉宾是你喜欢的类型嘛？上麦来聊一聊吧！'],
  [1, [1, 2], '你觉得男嘉宾怎么样？喜欢的话也可以申请上麦呦'],
])('gender %i is greeted with seats %j taken', async (gender, seats, line) => {
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { gender });
  expect(await greeting({}, seats)).toBe(`@江一舟，${line}`);
});

test('one greeting for each host, and one more on birthdays', async () => {
  const birthday = { showFlag: new ShowFlag({ roomScene: RoomScene.birthday }) };
  expect(await greeting()).not.toBe('');
  expect(await greeting()).toBe('');
  expect(await greeting({ roomId: 'r2', owner: 2 })).not.toBe('');
  expect(await greeting({ roomType: 'VOICE', owner: 3 })).toBe('');
  expect(await greeting(birthday)).toContain('有人正在过生日');
});
