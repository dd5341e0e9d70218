import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { GroupMessageCtrlType } from '#/control/message/ctrl_types';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { Messenger } from './messenger';

const config = DorvZTConfigManager.instance;
const club = Group.fromJson({ gid: 5, gname: '杭州&苏州#1', owner: { uid: 4 } });

let sent: MockInstance<typeof imClient.send>;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 123, nick: '苏念' });
  sent = vi.spyOn(imClient, 'send').mockResolvedValue(null);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  config.imPushTurnOff = false;
});

const last = () => {
  const [type, target, content, options] = sent.mock.lastCall ?? [];
  const map = JSON.parse(content?.encode() ?? '{}');
  const body = typeof map.body === 'string' ? JSON.parse(map.body) : map;
  return { type, target, body, extra: JSON.parse(body.extra || 'null'), user: map.user, options };
};
const link = (query: string, page = 'im_screen') =>
  JSON.stringify({ data: `quelvar://com.tesmar.morva/${page}?${query}` });

test('a text carries its sender, and a push that opens the chat with the sender', async () => {
  await Messenger.sendPrivateChatTextMessage('你好', 9, { extra: { a: 1 }, mdToken: 't' });
  const push = { pushContent: '苏念:你好', pushData: link('target_id=123&push_type=tesmar_im_screen') };
  expect(last()).toMatchObject({
    ...{ type: 1, target: '9', body: { content: '你好' }, extra: { a: 1, md_token: 't' }, user: { id: '123' } },
    options: { ...push, disableNotification: false, pushConfig: { pushTitle: '苏念', ...push } },
  });
  expect(last().options?.pushConfig).toMatchObject({ iOSConfig: { threadId: 'QVPrivateMsg', apnsCollapseId: '123' } });
});

test.each([
  ['a like', () => Messenger.sendPrivateLikeMessage('喜欢你', 9, 't'), '苏念:喜欢你', link('target_id=123')],
  [
    'a text to a club',
    () => Messenger.sendGroupChatTextMessage('大家好', club),
    '苏念:大家好',
    link(
      'group_id=5&owner_id=4&group_name=%E6%9D%AD%E5%B7%9E%26%E8%8B%8F%E5%B7%9E%231&push_type=tesmar_im_screen',
      'group_screen',
    ),
  ],
])('%s is pushed unless pushes are off', async (_, act, pushContent, pushData) => {
  await act();
  expect(last().options).toMatchObject({ pushContent, pushData, disableNotification: false });
  config.imPushTurnOff = true;
  await act();
  expect(last().options).toMatchObject({
    ...{ pushContent: '', pushData: '', disableNotification: true },
    pushConfig: { pushTitle: '', pushContent: '', pushData: '' },
  });
});

test('voices, and texts that ask for it, are pushed also if pushes are off', async () => {
  config.imPushTurnOff = true;
  await Messenger.sendPrivateChatTextMessage('急', 9, { forceCarryPush: true });
  expect(last().options).toMatchObject({ pushContent: '苏念:急', disableNotification: false });
  await Messenger.sendPrivateVoiceMessage({ targetId: 9, duration: 1200, md5: 'm' } as never, 'a.mp3');
  expect(last().options).toMatchObject({ pushContent: '苏念:[语音]', disableNotification: false });
});

test('control messages to a club always carry a JSON object', async () => {
  for (const extra of ['', 'oops', '{"a":1}']) {
    await Messenger.sendGroupPersistedCountedCtrlMessage(GroupMessageCtrlType.joinCorner, '3', club, extra);
    expect(last().body.extra).toBe(extra.startsWith('{') ? extra : '{}');
  }
});
