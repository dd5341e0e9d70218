import type { ReactElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessage } from '#/control/message/messages';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { holdBackMessagePopTips } from '#/features/chat/alerts';
import { privateChats } from '#/features/chat/open_chats';
import * as visibility from '#/features/chat/visibility';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation, ImMessage } from '#/platform/im/types';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { fromPageManager } from '#/utils/from_page_manager';
import * as toasts from '#/utils/toast/toast_util';
import type { Bubble } from './bubble_of';
import { tellOfMessage } from './received_message_bubble';

const sender = new UserInfo({ id: 5, nick: '陈默', portrait: 'http://a.png' });
let page: string;
let shown: Bubble[];

beforeEach(() => {
  vi.spyOn(ImHideCacheManager.instance, 'getUsersHideStatus').mockResolvedValue(true);
  page = '/live_room';
  shown = [];
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(fromPageManager, 'firstPageRouteName', 'get').mockImplementation(() => page);
  vi.spyOn(PrivacyGlobalManager.instance, 'getCurrentTabPageName', 'get').mockReturnValue('social');
  vi.spyOn(imClient, 'getConversation').mockResolvedValue({} as ImConversation);
  vi.spyOn(visibility, 'checkVisible').mockResolvedValue(true);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((view) => {
    shown.push((view as ReactElement<{ bubble: Bubble }>).props.bubble);
  });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  privateChats.length = 0;
  Dadavav.instance.appLifecycleState = 'resumed';
});

const text = (words: string, extra = '', objectName = 'RC:TxtMsg'): PrivateMessage => {
  const content = Object.assign(new TextMessage(words), { extra });
  const rcMsg = { objectName, conversationType: 1, targetId: '5', content } as unknown as ImMessage;
  return { type: 'chat', sentTime: 1, sender, rcMsg };
};

/** The server has the sender among the conversations. */
const letIn = () => {
  vi.spyOn(visibility, 'checkVisible').mockResolvedValue(false);
  vi.spyOn(ImHideCacheManager.instance, 'getUsersHideStatus').mockImplementation(async () => {
    vi.spyOn(visibility, 'checkVisible').mockResolvedValue(true);
    return true;
  });
};

const openSheet = (user: UserInfo) => privateChats.push({ about: { user }, isCovered: false });
const openChat = async () => {
  page = '/im_screen';
  return true;
};

test.each<[where: string, isShown: boolean, prepare: () => unknown]>([
  ['in a room', true, () => {}],
  ['in a chat', false, () => (page = '/im_screen')],
  ['among the messages', false, () => (page = '/index')],
  ['in a sheet with him', false, () => openSheet(sender)],
  ['in a sheet with somebody else', true, () => openSheet(new UserInfo({ id: 6 }))],
  ['on his way into a chat', false, () => vi.spyOn(visibility, 'checkVisible').mockImplementation(openChat)],
  ['in a room, and the sender new', true, letIn],
  ['without a place for the sender', false, () => vi.spyOn(visibility, 'checkVisible').mockResolvedValue(false)],
])('the user is %s', async (_, isShown, prepare) => {
  prepare();
  await tellOfMessage(text('在吗'));
  expect(shown.length).toBe(isShown ? 1 : 0);
});

test('a view that shows messages itself covers them', async () => {
  const end = holdBackMessagePopTips();
  await tellOfMessage(text('在吗'));
  end();
  expect(shown).toEqual([]);
});

const ctrl = (kind: Kind, extra: object) => {
  const objectName = 'QV:PrivateCtrlMsgPC';
  const content = decodeCustomMessageContent(objectName, { body: { ctrl: kind, extra }, user: { id: '5' } });
  const rcMsg = { objectName, conversationType: 1, targetId: '5', content } as ImMessage;
  return { type: 'ctrl', ctrlType: kind, sender, rcMsg, extra: JSON.stringify(extra) } as PrivateMessage;
};

test.each<[string, PrivateMessage, Partial<Bubble> | undefined]>([
  ['coloured words', text('[{"insert":"你"},{"insert":"好"}]', '{"rich":1}'), { words: '你好' }],
  ['words that only claim a colour', text('[{', '{"rich":1}'), { words: '[{' }],
  ['many lines', text('\n\n\n急\n\n\n事'), { words: '急 事' }],
  ['nothing but blanks', text(' \n '), undefined],
  ['a call that he has missed', ctrl(Kind.companyRoomVideoCallRecord, { status: 3 }), { words: '[视频通话]' }],
  ['a call from which he comes', ctrl(Kind.companyRoomVideoCallRecord, { status: 1 }), undefined],
  ['a gift', ctrl(Kind.sendFreeGift, {}), { isGift: true, words: '[有礼物待领取]' }],
  [
    'a question',
    ctrl(Kind.friendActionMessage, { popup_title: '申请和你牵手', is_apply: 1 }),
    { card: 'actionable', isApply: true, words: '申请和你牵手' },
  ],
  ['a comment without a picture', ctrl(Kind.dynamicCommentMessage, { popup_title: '好' }), { feedImage: '', link: '' }],
  ['a comment full of objects', ctrl(Kind.dynamicCommentMessage, { popup_title: {}, link: [] }), undefined],
  ['a text that asks to hold hands', text('来', '{"is_apply":1,"link":"quelvar://x"}'), { isApply: false, link: '' }],
])('%s', async (_, message, expected) => {
  await tellOfMessage(message);
  expect(shown).toEqual(expected ? [expect.objectContaining(expected)] : []);
});

test('behind other apps a text lies in the bar of the phone, a like doesn’t', async () => {
  const notice = vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockImplementation(() => {});
  await tellOfMessage(text('在吗'));
  Dadavav.instance.appLifecycleState = 'paused';
  await tellOfMessage(text('喜欢你', '', 'QV:LikeMsg'));
  expect(notice).not.toHaveBeenCalled();
  await tellOfMessage(text('睡了吗'));
  const about = { uid: 5, deeplink: 'quelvar://com.tesmar.morva/im_screen?target_id=5' };
  expect(notice.mock.calls).toEqual([[{ title: '陈默', desc: '睡了吗', icon: 'http://a.png', ...about }]]);
});
