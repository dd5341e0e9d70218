/*
 * Renders single chat rows through `MessageRow` and mostly compares their text, so a row is
 * checked together with the view chosen for its type. `me` is logged in and Anna sends nearly all
 * rows, which makes the tests look from the receiver's side. The user and the level list live in
 * shared singletons and are set again before each test. Rows with a text get their own copy of
 * `rcMsg`, because the content is part of the message and the notices share the plain one.
 */
import { fireEvent, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { router } from '#/features/links/router';
import { Dadavav } from '#/model/dadavav';
import { IntimacyLevelModel } from '#/model/level';
import { DeltaData } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { setMatchUnlockUserId } from '#/utils/prefs/match';
import type { ChatController } from './chat_controller';
import { MessageRow } from './message_row';
import {
  ImMessageCompanyRoomVideoCallRecord,
  ImMessageIntimacyUpgrade,
  ImMessagePacketOverdue,
  ImMessagePacketReceived,
  type ImMessageRow,
  ImMessageText,
  ImMessageUnifyTips,
  ImPrivateChatBlackBoxInformation,
  ImPrivateChatMakeFriendsMessage,
  ImPrivateChatTipMessage,
} from './messages';

const me = new UserInfo({ id: 8, gender: 1, role: 0 });
const anna = new UserInfo({ id: 7, nick: 'Anna' });
/**
 * The sent time must be above 0, or `MessageRow` would leave out the time even with
 * `showDateTime`, and a hidden notice that still shows its time would go unnoticed.
 */
const rcMsg = { sentTime: Date.now() } as ImMessage;
const chat = { about: { kind: 'full' }, part: () => undefined } as unknown as ChatController;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = me;
  // Only level 1 has a title, so an upgrade to level 9 finds no words.
  DorvZTConfigManager.instance.intimacyLevelList = [new IntimacyLevelModel({ level: 1, title: '初识' })];
});

test.each<[row: ImMessageRow, isSeen: boolean]>([
  [new ImMessageIntimacyUpgrade({ sender: anna, rcMsg, showDateTime: true, level: 1 }), true],
  [new ImMessageIntimacyUpgrade({ sender: anna, rcMsg, showDateTime: true, level: 9 }), false],
  [new ImPrivateChatMakeFriendsMessage({ sender: anna, rcMsg, showDateTime: true, msgType: 1 }), false],
  [new ImMessageUnifyTips({ sender: anna, rcMsg, sendData: [new DeltaData({ insert: ' ' })] }), false],
  [new ImPrivateChatTipMessage({ sender: anna, rcMsg, tips: '' }), false],
  [new ImMessageUnifyTips({ sender: anna, rcMsg, receivedData: [new DeltaData({ insert: '回关' })] }), true],
  [new ImMessageUnifyTips({ sender: me, rcMsg, receivedData: [new DeltaData({ insert: '回关' })] }), false],
])('a notice without words for this user shows neither itself nor its time: %#', (row, isSeen) => {
  const { container } = render(<MessageRow row={row} chat={chat} />);
  expect(!!container.textContent).toBe(isSeen);
});

test('the record of a call that ended in an unknown way still has words', () => {
  // A card shows its time by default, so the container holds more than the label; `getByText`
  // looks for the label alone and throws if it is missing.
  const row = new ImMessageCompanyRoomVideoCallRecord({ sender: anna, rcMsg, status: 99 });
  expect(render(<MessageRow row={row} chat={chat} />).getByText('视频通话')).toBeDefined();
});

test('an anonymous match is veiled until the two have unlocked each other', () => {
  const strangers = { ...chat, about: { kind: 'match' } } as ChatController;
  const row = new ImMessageText({ sender: anna, rcMsg: { ...rcMsg, content: new TextMessage('你好') } });
  // Each call renders afresh and unmounts before the next, since `getByLabelText` searches the
  // whole document body and would fail on two faces. The detached element keeps its attributes and
  // can still be read.
  const isOpen = () => {
    const { getByLabelText, unmount } = render(<MessageRow row={row} chat={strangers} />);
    const face = getByLabelText('Anna');
    unmount();
    return face.getAttribute('aria-disabled') !== 'true';
  };
  expect(isOpen()).toBe(false);
  setMatchUnlockUserId(anna.id);
  expect(isOpen()).toBe(true);
});

const of = { sender: anna, rcMsg };
const words = '红包已过期';

// The whole text must match, so the upgrade card turns off the time it would show by default. Both
// amounts follow the same rate of 25 units to 1.00元: 50 gives 2.00 and 25 gives 1.00. With
// `moreCount` at 0 the second sentence is absent.
test.each<[row: ImMessageRow, text: string]>([
  [new ImPrivateChatTipMessage({ ...of, tips: words }), words],
  [new ImMessagePacketOverdue({ ...of, tips: words }), words],
  [new ImPrivateChatBlackBoxInformation({ ...of, tips: words, jumpText: '查看' }), `${words}\n查看`],
  [new ImMessageUnifyTips({ ...of, sendData: [new DeltaData({ insert: words })] }), words],
  [new ImPrivateChatMakeFriendsMessage({ ...of, richContent: words, msgType: 201 }), words],
  [new ImMessagePacketReceived({ ...of, count: 50 }), '收到礼物2.00元'],
  [
    new ImMessagePacketReceived({ ...of, count: 50, moreCount: 3, moreGold: 25 }),
    '收到礼物2.00元每人再回复3条消息，可领取1.00元',
  ],
  [new ImMessageIntimacyUpgrade({ ...of, level: 1, showDateTime: false }), '恋爱段位升级为【初识】'],
])('the words of notice %#', (row, text) => {
  expect(render(<MessageRow row={row} chat={chat} />).container.textContent).toBe(text);
});

test('a phrase of a text opens its link, and what follows the phrase is left out', () => {
  // The mock keeps the click from really opening a page.
  const follow = vi.spyOn(router, 'handlePushUri').mockResolvedValue();
  const extra = { highlight_text: '领取奖励', jump_uri: 'quelvar://h/wallet', target: 'sign.getreward' };
  const content = Object.assign(new TextMessage('点击这里领取奖励吧'), { extra: JSON.stringify(extra) });
  const row = new ImMessageText({ sender: anna, rcMsg: { ...rcMsg, content } });
  const { container, getByText } = render(<MessageRow row={row} chat={chat} />);
  // The last character, 吧, comes after the phrase and is dropped. The click then finds the phrase
  // by its exact text, which works only if it has an element of its own.
  expect(container.textContent).toBe('点击这里领取奖励');
  fireEvent.click(getByText('领取奖励'));
  expect(follow.mock.lastCall?.[0]).toBe(extra.jump_uri);
});

test('rich text is copied as plain text', () => {
  const content = new TextMessage(JSON.stringify([{ insert: '欢迎' }, { insert: '来聊天' }]));
  // `words` compares `rich` with the number 1; otherwise it would return the JSON itself.
  content.extra = '{"rich":1}';
  expect(new ImMessageText({ sender: anna, rcMsg: { ...rcMsg, content } as ImMessage }).words).toBe('欢迎来聊天');
});

// The first letter has 600 lines of 8 characters with their break, 4800 in all. The second has
// 5000 UTF-16 units without a break, as the emoji takes two of the 5 in each repeat.
test.each([
  ['of many lines', '亲爱的，你好！\n'.repeat(600)],
  ['without line breaks', '我想你😀'.repeat(1000)],
])('a long text %s is shown whole', (_, letter) => {
  // The closing question differs from the repeated part, so a text cut short at its end can't
  // pass.
  const content = new TextMessage(`${letter}你愿意吗？`);
  const row = new ImMessageText({ sender: anna, rcMsg: { ...rcMsg, content } });
  const read = render(<MessageRow row={row} chat={chat} />).container.textContent ?? '';
  // Line breaks are removed on both sides, so the view is free to divide the text at them; every
  // other character must be there in order.
  expect(read.replace(/\n/g, '')).toBe(content.content.replace(/\n/g, ''));
});

test('a text of an older app, whose link phrase is "null", has no link', () => {
  // Both values are strings of four letters, not JSON null, so a check for missing values alone
  // would let them through.
  const content = Object.assign(new TextMessage('来帮我助力吧'), {
    extra: '{"highlight_text":"null","jump_uri":"null"}',
  });
  const row = new ImMessageText({ sender: anna, rcMsg: { ...rcMsg, content } });
  expect(render(<MessageRow row={row} chat={chat} />).container.textContent).toBe('来帮我助力吧');
});
