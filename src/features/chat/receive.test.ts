import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation, ImMessage } from '#/platform/im/types';
import { as } from '../../../sandbox/test_services';
import './alerts';
import { handleConversationNotificationBlocked } from './muted_conversations';
import { registerImConversationChangeListener, registerImMessageDispatcher } from './open_chats';
import { receiveChats, receivePrivateCtrl } from './receive';
import { sendPrivateChatTextMessage } from './send';
import { initShownConversationMap, isShownConversation } from './shown_conversations';
import { checkVisible } from './visibility';

const [anna, ben, carl, _STRANGER] = [100021, 100023, 100022, 999_999];
const heard: string[] = [];
const ends: (() => void)[] = [];
const hear = (what: string) => void heard.push(what);

beforeEach(async () => {
  as({ id: anna, gender: 2 });
  await initShownConversationMap();
  receiveChats();
  heard.length = 0;
  vi.spyOn(imClient, 'getConversation').mockImplementation(
    async (conversationType, targetId) => ({ conversationType, targetId }) as ImConversation,
  );
  for (const name of ['chat', 'sheet'])
    ends.push(
      registerImMessageDispatcher(1, String(ben), {
        onImMsgReceived: (row) => hear(`${name} ${row.type === 'text' ? row.content : row.type}`),
        onImMsgSend: (row) => hear(`${name} sends ${row.type}`),
        onReadReceipt: (time) => hear(`${name} is read until ${time}`),
        onMessagesSkipped: () => hear(`${name} lacks some`),
      }),
    );
  ends.push(
    registerImConversationChangeListener({ onImConversationChanged: ({ targetId }) => hear(`list ${targetId}`) }),
  );
  const alert = () => hear('alert');
  emiter.on('message.arrived', alert);
  ends.push(() => emiter.off('message.arrived', alert));
});
afterEach(() => {
  for (const end of ends.splice(0)) end();
  Inbox.slots = {};
});

let last = 0;
const message = (words: string, more: Partial<ImMessage> = {}): ImMessage => ({
  ...{
    conversationType: 1,
    targetId: String(ben),
    senderUserId: String(ben),
    messageId: ++last,
    messageUId: `u${last}`,
  },
  ...{ messageDirection: 2, sentTime: Date.now(), sentStatus: 30, receivedStatus: 0, objectName: 'RC:TxtMsg' },
  content: new TextMessage(words),
  ...more,
});
const until = (check: () => void) => vi.waitFor(check, { interval: 5 });

test('a message reaches the open chats of its conversation, the lists of conversations, and is announced', async () => {
  await receiveMessage(message('在吗'), 0, false, false);
  await receiveMessage(message('你好', { targetId: String(carl), senderUserId: String(carl) }), 0, false, false);
  await until(() => expect(heard).toContain(`list ${carl}`));
  expect(heard.sort()).toEqual(['alert', 'alert', 'chat 在吗', `list ${ben}`, `list ${carl}`, 'sheet 在吗'].sort());
});

test.each<[why: string, left: number, offline: boolean, mute: boolean]>([
  ['more follow', 3, false, false],
  ['it has waited', 0, true, false],
  ['the conversation is muted', 0, false, true],
])('a message isn’t announced when %s', async (_, left, offline, mute) => {
  handleConversationNotificationBlocked(`1_${ben}`, mute);
  await receiveMessage(message('晚安', { sentTime: Date.now() - (offline ? 31_000 : 0) }), left, false, offline);
  await until(() => expect(heard).toContain(`list ${ben}`));
  handleConversationNotificationBlocked(`1_${ben}`, false);
  expect(heard).toContain('chat 晚安');
  expect(heard).not.toContain('alert');
});

test('of stored messages only the last is handed on, and the chats hear that there are more', async () => {
  const sentTime = Date.now() - 120_000;
  for (const [i, word] of ['一', '二', '三'].entries())
    void receiveMessage(message(word, { sentTime }), 2 - i, false, true);
  await until(() => expect(heard).toContain('chat 三'));
  expect(heard.filter((what) => what.startsWith('chat'))).toEqual(['chat lacks some', 'chat 三']);
  void receiveMessage(message('四'), 0, false, false);
  await until(() => expect(heard).toContain('chat 四'));
  expect(heard.filter((what) => what === 'chat lacks some')).toHaveLength(1);
});

test('texts are sent in the order in which they were written, and bring the conversation into the list', async () => {
  const sent = vi
    .spyOn(imClient, 'send')
    .mockImplementation(async (_type, targetId, content) =>
      message('', { targetId, senderUserId: String(anna), content }),
    );
  const rows = await Promise.all(['一', '二'].map((word) => sendPrivateChatTextMessage(word, ben)));
  expect(rows.map((row) => row && 'content' in row && row.content)).toEqual(['一', '二']);
  expect(sent.mock.calls.map(([, , content]) => content.conversationDigest())).toEqual(['一', '二']);
  await until(() => expect(isShownConversation(1, String(ben))).toBe(true));
  expect(heard.filter((what) => what === 'chat sends text')).toHaveLength(2);
  const refused = await sendPrivateChatTextMessage('打我电话13800138000', ben);
  expect([refused, sent.mock.calls.length]).toEqual([undefined, 2]);
});

test('a message in a club loads nobody’s record while the club’s chat is closed', async () => {
  const asked = vi.spyOn(userAction, 'doGetOtherUserInfo');
  const about = { conversationType: 3, targetId: '7', objectName: 'QV:GroupCtrlMsgPC' } as const;
  const named = Array.from({ length: 50 }, (_, i) => String(200_000 + i));
  for (const target of named) {
    const body = { ctrl: GroupMessageCtrlType.kickOutGroup, target, extra: '{}' };
    const content = decodeCustomMessageContent(about.objectName, { body, user: { id: String(ben) } });
    await receiveMessage(message('', { ...about, content }), 0, false, false);
  }
  await until(() => expect(heard).toContain('list 7'));
  expect(asked.mock.calls.filter(([uid]) => uid !== ben)).toEqual([]);
});

test('each of many gifts in a row shows in the club’s chat', async () => {
  const about = { conversationType: 3, targetId: '8', objectName: 'QV:GroupCtrlMsgPC' } as const;
  const body = { ctrl: GroupMessageCtrlType.sendGift, target: String(anna), extra: '{}' };
  const content = decodeCustomMessageContent(about.objectName, { body, user: { id: String(ben) } });
  const given = vi.fn();
  ends.push(registerImMessageDispatcher(3, '8', { onImMsgReceived: given, onImMsgSend: given }));
  for (let i = 0; i < 40; i++) await receiveMessage(message('', { ...about, content }), 0, false, false);
  await until(() => expect(given).toHaveBeenCalledTimes(40));
});

test('a comment on the user’s moment is announced', async () => {
  Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrl;
  const objectName = 'QV:PrivateCtrlMsg';
  const body = { ctrl: PrivateMessageCtrlType.dynamicCommentMessage, extra: { popup_title: '在吗' } };
  const content = decodeCustomMessageContent(objectName, { body, user: { id: String(ben) } });
  const about = { targetId: String(ben), senderUserId: String(ben), objectName, content };
  await receiveMessage(message('', about), 0, false, false);
  expect(heard).toContain('alert');
});

test.each<[who: string, conversation: Partial<ImConversation>, visible: boolean]>([
  ['a stranger', { objectName: 'RC:TxtMsg', senderUserId: '100024' }, false],
  ['the official account', { conversationType: 6, targetId: '10000' }, true],
  [
    'a user who got a gift of the user',
    { objectName: 'QV:PrivateCtrlMsgPC', senderUserId: String(anna), targetId: '100025' },
    true,
  ],
])('a conversation with %s', async (_, about, visible) => {
  const conversation = {
    conversationType: 1,
    targetId: '100024',
    unreadMessageCount: 0,
    sentTime: 1,
    ...about,
  } as const;
  expect(await checkVisible(conversation as ImConversation)).toBe(visible);
  if (conversation.conversationType === 6) expect(isShownConversation(1, conversation.targetId)).toBe(false);
});
