import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { imAction } from '#/api/im_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { CtrlContent } from '#/control/message/contents';
import { Inbox } from '#/control/message/inbox';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImListener, type ImMessage } from '#/platform/im/types';
import * as toasts from '#/utils/toast/toast_util';
import { disconnectRcSdk, SdkAdapter, setRcUser } from './sdk_adapter';

const me = new UserInfo({ id: 3, rcToken: 'token' });

let service: ImListener;
/** What the app did about it. */
let done: string[];
let code: number;

beforeEach(async () => {
  done = [];
  code = 0;
  Dadavav.instance.currentLogonUser = me;
  Inbox.slots = { logout: async (source) => void done.push(`logout ${source}`) };
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => done.push(String(words)));
  vi.spyOn(imClient, 'setListener').mockImplementation((listener) => (service = listener));
  vi.spyOn(imClient, 'connect').mockImplementation(async () => code);
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(ConnectionStatus.Connecting);
  await setRcUser(me);
});
afterEach(() => {
  Inbox.slots = {};
  SdkAdapter.slots = {};
  Dadavav.instance.currentLogonUser = undefined;
  DorvZTConfigManager.instance.isUploadRcError = false;
});

test.each([
  [0, []],
  [30002, []],
  [31023, ['该账号已在其他设备上登录', 'logout session']],
  [777, ['连接融云服务器出现错误：777']],
])('what the app does when connecting ends with code %i', async (answer, expected) => {
  code = answer;
  expect(await setRcUser(me)).toBe(true);
  await Promise.resolve();
  expect(done).toEqual(expected);
});

test('a user without a token is logged out', async () => {
  expect(await setRcUser(new UserInfo({ id: 3 }))).toBe(false);
  expect(done).toEqual(['融云Token为空，请重新登录', 'logout session']);
});

test.each([
  [ConnectionStatus.NoNetwork, []],
  [ConnectionStatus.Kicked, ['该账号已在其他设备上登录', 'logout session']],
  [ConnectionStatus.Blocked, ['融云用户被封禁或已删除', 'logout session']],
])('what the app does when the connection’s status becomes %i', (status, expected) => {
  service.onConnectionStatus?.(status);
  expect(done).toEqual(expected);
});

test('each timeout connects again, and five in a row are reported', () => {
  const report = vi.spyOn(imAction, 'upLoadRcError').mockResolvedValue(true);
  DorvZTConfigManager.instance.isUploadRcError = true;
  const timeOut = (times: number) => {
    for (let i = 0; i < times; i++) service.onConnectionStatus?.(ConnectionStatus.TimedOut);
  };
  timeOut(4);
  service.onConnectionStatus?.(ConnectionStatus.Connected);
  timeOut(4);
  expect(report).not.toHaveBeenCalled();
  timeOut(1);
  expect(report).toHaveBeenCalledExactlyOnceWith(7, -10000);
  expect(imClient.connect).toHaveBeenCalledTimes(1 + 9);
});

test('after connecting, each part is called also if another one fails', () => {
  SdkAdapter.slots.rejoinPendingRCRoom = () => {
    throw new Error('oops');
  };
  SdkAdapter.slots.rejoinPendingCornerChatRoom = () => done.push('corner');
  service.onConnectionStatus?.(ConnectionStatus.Connected);
  expect(done).toEqual(['corner']);
});

test('events of the system room only go to its own slot', () => {
  SdkAdapter.slots = {
    sysMsgRoomId: () => 'all',
    onSysMsgRoomJoined: (room) => done.push(`system ${room}`),
    onRoomJoined: (room) => done.push(`room ${room}`),
    onCornerChatRoomJoined: (room) => done.push(`corner ${room}`),
    onRoomQuit: (room) => done.push(`quit ${room}`),
  };
  for (const room of ['all', 'r1']) {
    service.onChatRoomJoined?.(room, 0);
    service.onChatRoomQuit?.(room, 0);
  }
  expect(done).toEqual(['system all', 'room r1', 'corner r1', 'quit r1']);
});

test('messages are decoded, and dropped while no user is logged in', () => {
  const read = vi.fn();
  Inbox.slots.onRCImReceiveReadReceipt = read;
  const receive = () => {
    const message = {
      objectName: 'QV:RoomCtrlMsg',
      originContentMap: { body: '{}', user: {} },
    } as unknown as ImMessage;
    service.onMessageReceived?.(message, 0, false, false);
    for (const tId of ['0', '9']) service.onReadReceipt?.({ tId, messageTime: 1 });
    return message.content;
  };
  expect(receive()).toBeInstanceOf(CtrlContent);
  Dadavav.instance.currentLogonUser = undefined;
  expect(receive()).toBeUndefined();
  expect(read).toHaveBeenCalledExactlyOnceWith({ tId: '9', messageTime: 1 });
});

test('disconnecting also ends the broadcasts', async () => {
  SdkAdapter.slots.disconnectGlobalBroadCast = () => done.push('broadcasts');
  vi.spyOn(imClient, 'disconnect').mockImplementation(async (keepPush) => void done.push(`messages ${keepPush}`));
  expect(await disconnectRcSdk(false)).toBe(true);
  expect(done).toEqual(['broadcasts', 'messages false']);
});
