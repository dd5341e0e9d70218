import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { imAction } from '#/api/im_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import { type ImMessage, SentStatus } from '#/platform/im/types';
import * as toasts from '#/utils/toast/toast_util';
import { QvRoomCtrlMessage } from './contents';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from './ctrl_types';
import { Inbox } from './inbox';
import { forgetFailedMessages, handleResendMsg } from './resending';
import * as send from './sending';

const config = DorvZTConfigManager.instance;
const friend = new UserInfo({ id: 9, nick: '陈默' });

let sent: MockInstance<typeof imClient.send>;
/** What becomes of the next sends, the last one's code for all that follow. */
let codes: number[];
let connection: number;

beforeEach(() => {
  vi.useFakeTimers();
  codes = [0];
  connection = 0;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 123, nick: '苏念' });
  vi.spyOn(imClient, 'getConnectionStatus').mockImplementation(async () => connection);
  sent = vi.spyOn(imClient, 'send').mockImplementation(async (_type, _target, content, options) => {
    const code = (codes.length > 1 ? codes.shift() : codes[0]) ?? 0;
    setTimeout(() => options?.onResult?.(1, code ? SentStatus.Failed : SentStatus.Sent, code));
    return { messageId: 1, content } as ImMessage;
  });
});
afterEach(() => {
  forgetFailedMessages();
  Inbox.slots = {};
  Dadavav.instance.currentLogonUser = undefined;
  config.isUploadRcError = false;
});

const last = () => {
  const [type, target, content, options] = sent.mock.lastCall ?? [];
  const map = JSON.parse(content?.encode() ?? '{}');
  const body = typeof map.body === 'string' ? JSON.parse(map.body) : map;
  return { type, target, body, extra: JSON.parse(body.extra || 'null'), user: map.user, options };
};

test.each([
  ['a control message', () => send.sendPrivateCtrlMessage(PrivateMessageCtrlType.userDataChanged, friend, ''), true],
  ['a room’s text', () => send.sendRoomChatTextMessage('r1', new TextMessage('hi')), false],
])('%s has no push', async (_, act, disableNotification) => {
  await act();
  expect(last().options).toEqual({ disableNotification, onResult: expect.any(Function) });
});

test('the mic of a private room is asked for, and given', async () => {
  const room = new RoomInfo({ roomId: 'r1', roomType: 'PRIVATE', liveId: 'l1', creator: friend });
  const place = { room_id: 'r1', room_name: null, room_type: 'PRIVATE', live_id: 'l1' };
  await send.sendRequestToJoinRoomPrivateCtrlMsg(room, 'list', '', { convertPrivate: true });
  expect(last()).toMatchObject({ target: '9', body: { ctrl: PrivateMessageCtrlType.requestJoinPrivateRoom } });
  const asked = { ...place, jump_source: 'list', request_time: expect.any(Number), convert_private: 1 };
  expect(last().extra).toEqual({ ...asked, request_msg_version: 1 });
  sent.mockClear();
  await send.sendRequestToJoinRoomPrivateCtrlMsg(new RoomInfo({ ...room, creator: undefined, owner: 9 }), 'list');
  expect(last().target).toBe('9'); // the server hasn't sent her record

  const request = { jumpSource: 'list', requestTime: 8, convertPrivate: false, inviteSource: 'card' };
  await send.sendResponseToJoinRoomPrivateCtrlMsg(friend, room, 2, request);
  const answer = { response_code: 2, jump_source: 'list', request_time: 8, convert_private: 0, invite_source: 'card' };
  expect(last().extra).toEqual({ ...place, ...answer, response_msg_version: 1 });
});

test('nothing is sent for nobody, or to nobody', async () => {
  const message = { objectName: 'QV:VoiceMsg', originContentMap: { body: 'oops' } } as unknown as ImMessage;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(await send.sendCornerChatRoomMessage('r1', message)).toBeNull();
  expect(await send.sendCornerChatRoomMessage('', { ...message, content: new TextMessage() })).toBeNull();
  Dadavav.instance.currentLogonUser = undefined;
  expect(await say()).toBeNull();
  expect(sent).not.toHaveBeenCalled();
});

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const say = () => send.send(1, 9, new TextMessage('hi'), { content: '苏念:hi' });

test('what keeps failing is sent three times more, each time later', async () => {
  codes = [30002];
  const results = vi.fn();
  Inbox.slots.onPrivateMsgSent = results;
  await say();
  for (const [pause, times] of [
    [1099, 1],
    [1, 2],
    [3201, 3],
    [5301, 4],
    [60_000, 4],
  ] as const) {
    await wait(pause);
    expect(sent).toHaveBeenCalledTimes(times);
  }
  expect(results.mock.calls).toEqual(Array(4).fill([1, SentStatus.Failed, 30002]));
  expect(last().options).toMatchObject({ pushContent: '苏念:hi', disableNotification: true });
});

test('a message that has arrived isn’t sent again, however often the connection comes back', async () => {
  codes = [30002, 0];
  await say();
  await wait(1050); // the next try is about to go out
  await handleResendMsg();
  await handleResendMsg();
  await wait(60_000);
  await handleResendMsg();
  await wait(60_000);
  expect(sent).toHaveBeenCalledTimes(2);
});

test('without a connection a message waits for it', async () => {
  codes = [30002, 0];
  connection = 3;
  await say();
  await wait(60_000);
  expect(sent).toHaveBeenCalledTimes(1);
  connection = 0;
  await handleResendMsg();
  await wait(200);
  expect(sent).toHaveBeenCalledTimes(2);
});

test.each([
  ['the user logs out', () => forgetFailedMessages()],
  ['another user has come', () => (Dadavav.instance.currentLogonUser = new UserInfo({ id: 5 }))],
])('nothing is sent again once %s', async (_, happen) => {
  codes = [30002];
  await say();
  await wait(500);
  happen();
  await wait(60_000);
  expect(sent).toHaveBeenCalledTimes(1);
});

test('what was said in a room is of no use outside of it', async () => {
  codes = [30002, 30002, 0];
  let isInside = true;
  Inbox.slots.isInRoom = (roomId) => isInside && roomId === 'r1';
  const start = new QvRoomCtrlMessage({ ctrl: RoomMessageCtrlType.startPublish });
  await send.sendRoomCtrlMessage('r1', start);
  await wait(1200);
  expect(sent).toHaveBeenCalledTimes(2);
  isInside = false;
  await wait(60_000);
  expect(sent).toHaveBeenCalledTimes(2);
});

test.each([
  [405, '你已被对方加入黑名单。', undefined],
  [22408, '抱歉，你在该相亲吧已被禁言。', undefined],
  [30003, undefined, 4],
  [8, undefined, 6],
  [23406, undefined, undefined],
])('%i is final: the user reads %s, the server hears of %s', async (code, words, report) => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockImplementation(() => {});
  const reports = vi.spyOn(imAction, 'upLoadRcError').mockResolvedValue(true);
  config.isUploadRcError = true;
  codes = [30002, code]; // also where it is told of the second try
  await say();
  await wait(60_000);
  expect(sent).toHaveBeenCalledTimes(2);
  expect(toast.mock.calls).toEqual(words ? [[words]] : []);
  expect(reports.mock.calls).toEqual(report ? [[report, code]] : []);
});
