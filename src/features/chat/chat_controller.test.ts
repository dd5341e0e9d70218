/*
 * Runs a real `ChatController` against an `imClient` whose calls are replaced, so that `stored`
 * plays the phone's own history. A test fills `stored`, opens a chat with `open`, and lets
 * messages, receipts or changed states in through the `dispatch…` functions, as the app would;
 * what the chat made of them is then read from `messages.rows`, often through `words`. Much of
 * this goes on after the call has returned, hence the waiting with `until`. `stored` starts empty
 * before each test, and the chat in `chat` is ended after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { QvPrivateCtrlMessagePersisted } from '#/control/message/contents';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import { type ImMessage, SentStatus } from '#/platform/im/types';
import { as } from '../../../sandbox/test_services';
import { ChatController } from './chat_controller';
import { localMessage } from './compose';
import { ImMessageText } from './messages';
import {
  currentImScreenUser,
  dispatchMessagesSkipped,
  dispatchReadReceipt,
  dispatchReceived,
  dispatchSent,
  dispatchSentStatus,
} from './open_chats';

/**
 * Anna is the logged-on user and Ben the partner, so a message from Anna is an outgoing one.
 */
const [anna, ben] = [100021, 100059]; // neither is live
const MINUTE = 60_000;
/**
 * Times in the tests are minutes after this moment, an hour ago: 59 is a minute ago, 60 is about
 * now, and -60 is two hours ago.
 */
const start = Date.now() - 60 * MINUTE;

/** As this phone keeps it, the oldest first. */
let stored: ImMessage[];
let chat: ChatController | undefined;

/**
 * The id also serves as the minute unless `at` is given: `message(2, '在')` comes from Ben, two
 * minutes after `start`. The ids have to differ within a test, because the history below is
 * searched by them.
 */
const message = (id: number, text: string, at = id, from = ben): ImMessage => ({
  ...{ conversationType: 1, targetId: String(ben), messageId: id, messageUId: `u${id}`, objectName: 'RC:TxtMsg' },
  ...{ messageDirection: from === anna ? 1 : 2, senderUserId: String(from), sentTime: start + at * MINUTE },
  ...{ sentStatus: 30, receivedStatus: 0, content: new TextMessage(text) },
});
/**
 * The row holds the very message it is given, not a copy.
 */
const row = (rcMsg: ImMessage) =>
  new ImMessageText({ sender: new UserInfo({ id: Number(rcMsg.senderUserId) }), rcMsg });

beforeEach(() => {
  as({ id: anna, gender: 2 });
  stored = [];
  // Answers as the history does: up to `count` messages older than the one with the id `before`,
  // the newest first; without a positive `before` it starts at the newest. With 130 stored,
  // `before` 111 and `count` 20, `end` is 110 and the answer runs from 110 down to 91.
  vi.spyOn(imClient, 'getHistory').mockImplementation(async (_type, _target, before, count) => {
    const end = before > 0 ? stored.findIndex(({ messageId }) => messageId === before) : stored.length;
    return stored.slice(Math.max(0, end - count), end).reverse();
  });
  vi.spyOn(imClient, 'getMessage').mockImplementation(
    async (id) => stored.find(({ messageId }) => messageId === id) ?? null,
  );
  vi.spyOn(imClient, 'sendReadReceipt').mockResolvedValue(0);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  // A sent message also enters `stored`, so a later look at the history finds it. Its id counts
  // from 1000, which keeps it apart from the small ids of the tests: the first one sent with
  // nothing stored gets 1000.
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, _target, content) => {
    const sent = { ...message(1000 + stored.length, content.conversationDigest(), 59, anna), content };
    stored.push(sent);
    return sent;
  });
});
// Some tests have ended their chat by then, so `end` has to bear a second call.
afterEach(() => {
  chat?.end();
  registry.clear();
});

/**
 * Doesn't wait for the history, so a test can let messages in while it loads. `chat` holds the
 * latest chat alone: a test that opens a second one ends the first itself.
 */
const open = () => {
  chat = new ChatController({ kind: 'full', user: new UserInfo({ id: ben }) }).begin();
  return chat;
};
/**
 * The rows stand newest first; this turns them round to read like the screen. A row that isn't
 * text appears as its type, such as 'tips'.
 */
const words = () => chat?.messages.rows.map((one) => (one.type === 'text' ? one.content : one.type)).reverse();
const until = (check: () => void) => vi.waitFor(check, { interval: 5 });

test('scrolling reaches all pages, also over messages without a row, and shows each message once', async () => {
  // Ids 21 to 90 become control messages without a row. That leaves 1 to 20 and 91 to 130, with a
  // gap of 70 messages which scrolling has to cross although nothing new shows.
  stored = Array.from({ length: 130 }, (_, i) => message(i + 1, `${i + 1}`));
  const content = new QvPrivateCtrlMessagePersisted({ ctrl: PrivateMessageCtrlType.userDataChanged });
  // `slice` makes a new array of the same objects, so this changes the messages in `stored` too.
  for (const hidden of stored.slice(20, 90)) Object.assign(hidden, { objectName: content.getObjectName(), content });
  const { messages } = open();
  await messages.opening;
  while (!messages.noMore) await messages.more();
  await until(() =>
    expect(words()).toEqual([...Array(130).keys()].filter((i) => i < 20 || i >= 90).map((i) => `${i + 1}`)),
  );
});

test('a new message doesn’t redraw the other rows; a changed state of one does', async () => {
  stored = [message(1, '在吗', 1, anna)];
  const { messages, refreshed } = open();
  // Both loads have to be over before the spy is set, or a late redraw from the opening could
  // count as one caused by the message.
  await Promise.all([messages.opening, refreshed]);
  const draw = vi.spyOn(messages, 'update');
  dispatchReceived(row(message(2, '在')));
  await until(() => expect(words()).toEqual(['在吗', '在']));
  // Checked once the new row stands in the list, so its arrival is covered.
  expect(draw).not.toHaveBeenCalled();
  dispatchSentStatus(1, SentStatus.Failed, 0);
  await until(() => expect(draw).toHaveBeenCalled());
});

test('messages that come while the newest page loads stand in the order of their times', async () => {
  stored = [message(1, '一'), message(3, '三')];
  open();
  // These arrive before the first page is there, and out of order. Message 3 is also part of that
  // page, so it comes twice and must show once.
  for (const late of [message(4, '四'), message(2, '二'), message(3, '三')]) dispatchReceived(row(late));
  await until(() => expect(words()).toEqual(['一', '二', '三', '四']));
});

test('an answer stands below the message before it, also if the phone’s clock is late', async () => {
  // The clock takes seconds and now runs 50 behind. The message of minute 60 is from about now,
  // thus later than what this clock tells: sorted by time alone, an answer stamped by it would
  // land above the question.
  Dadavav.instance.setServerTimestamp(Date.now() / 1000 - 50);
  const { messages } = open();
  await messages.opening;
  dispatchReceived(row(message(1, '在吗', 60)));
  await until(() => expect(words()).toEqual(['在吗']));
  messages.put(row(localMessage(messages.chat, '在', SentStatus.Sending)));
  expect(words()).toEqual(['在吗', '在']);
  // The instance is shared with the tests below, which need the right time.
  Dadavav.instance.setServerTimestamp(Date.now() / 1000);
});

test('the time stands above the oldest message of a page and above each after a pause', async () => {
  // Expected above -9000, -60, 0 and 5.01. The minutes count from the last time shown, not from
  // the message before: 5 is exactly five after 0 and gets none, 5.01 is just over five and gets
  // one though it follows 5 at once, and 6 is again too near.
  const said = [-9000, -8999, -60, 0, 5, 5.01, 6].map((at, id) => message(id + 1, `${at}`, at));
  stored = said.slice(0, 4);
  await open().messages.opening;
  for (const one of said.slice(4)) dispatchReceived(row(one));
  await until(() => expect(words()).toHaveLength(7));
  const timed = chat?.messages.rows.filter(({ showDateTime }) => showDateTime).reverse();
  expect(timed).toMatchObject(['-9000', '-60', '0', '5.01'].map((content) => ({ content })));
});

test('cards in the history show the time only where other messages would', async () => {
  const content = new QvPrivateCtrlMessagePersisted({ ctrl: PrivateMessageCtrlType.applicationWechat });
  const user = { userId: String(ben), name: '本', extra: '{"local_user_ver":4}' };
  content.sendUserInfo = user;
  stored = [1, 2, 3].map((id) => ({ ...message(id, ''), objectName: content.getObjectName(), content }));
  await open().messages.opening;
  // Newest first, so the one with the time, at the end, is the oldest of the page.
  expect(chat?.messages.rows.map(({ type, showDateTime }) => [type, showDateTime])).toEqual([
    ['applicationWechat', false],
    ['applicationWechat', false],
    ['applicationWechat', true],
  ]);
});

// The number missed, and the oldest text that shows without scrolling. Of 20, all come and join
// the old '0'. Of 70, the newest 30 come, 41 to 70, and the rest waits for the scrolling, '0'
// included.
test.each([
  [20, 0],
  [70, 41],
])(
  '%i messages of a lost connection are found in the history; older ones than %i by scrolling',
  async (count, first) => {
    stored = [message(1, '0')];
    const { messages } = open();
    await messages.opening;
    // Put into the history without a dispatch: the chat learns of them by
    // `dispatchMessagesSkipped` alone.
    stored.push(...Array.from({ length: count }, (_, i) => message(i + 2, `${i + 1}`)));
    dispatchMessagesSkipped();
    await until(() => expect(words()).toEqual(Array.from({ length: count + 1 - first }, (_, i) => `${first + i}`)));
    while (!messages.noMore) await messages.more();
    expect(words()).toEqual(Array.from({ length: count + 1 }, (_, i) => `${i}`));
  },
);

test('a read receipt marks the messages sent until its time', async () => {
  stored = [message(1, '一', 1, anna), message(2, '二', 2, anna), message(3, '三', 3, anna)];
  Object.assign(stored[0] as ImMessage, { sentStatus: SentStatus.Failed });
  await open().messages.opening;
  // A message sent at the very time of the receipt counts as read, a later one doesn't, and a
  // failed one stays failed. The second receipt is of another chat, so its later time must not
  // touch the third message.
  dispatchReadReceipt({ tId: String(ben), messageTime: start + 2 * MINUTE });
  dispatchReadReceipt({ tId: '9', messageTime: start + 9 * MINUTE });
  expect(stored.map(({ sentStatus }) => sentStatus)).toEqual([SentStatus.Failed, SentStatus.Read, SentStatus.Sent]);
});

test('a text shows at once, and only once', async () => {
  const { composer, messages } = open();
  await messages.opening;
  const saying = composer.say(' 你好 ');
  // Checked before `saying` is awaited: the row has to stand there, trimmed, while the sending
  // still runs.
  expect(words()).toEqual(['你好']);
  const [shown] = messages.rows;
  expect(await saying).toBe(true);
  // The row stays the same object and takes over the sent message with its id, so the list has
  // nothing to swap.
  expect([words(), messages.rows[0] === shown, shown?.rcMsg?.messageId]).toEqual([['你好'], true, 1000]);
  expect(await composer.say(' \n ')).toBe(false);
});

test.each<[why: string, answer: ApiResponse, left: string[]]>([
  ['the server doesn’t answer', new ApiResponse(-1009), ['tips']],
  ['the server refuses it', new ApiResponse(910, '对方拒绝接收你的消息'), []],
])('an unsent text returns to the field if %s', async (_, answer, left) => {
  const { composer, messages } = open();
  await messages.opening;
  vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(answer as never);
  const saying = composer.say('第一句');
  // Typed while the first text is still on its way. The returning text goes in front of it, on a
  // line of its own.
  composer.setText('第二句');
  expect(await saying).toBe(false);
  expect([composer.text, words()]).toEqual(['第一句\n第二句', left]);
  const last = composer.say('再见');
  // The chat closes before the answer is there. The text then has to outlast its composer, and the
  // next chat with Ben starts with it.
  chat?.end();
  await last;
  expect(open().composer.text).toBe('再见\n第一句\n第二句');
});

test('the app knows the partner of the topmost open chat', () => {
  const below = open();
  const above = new ChatController({ kind: 'half', user: new UserInfo({ id: 9 }) }).begin();
  // Closes the lower chat first: it must take itself off the list, not whichever chat is on top.
  below.end();
  expect(currentImScreenUser()?.id).toBe(9);
  above.end();
  expect(currentImScreenUser()).toBeUndefined();
});

test('rows whose senders load slowly join the list later', async () => {
  stored = Array.from({ length: 60 }, (_, i) => message(i + 1, `${i + 1}`));
  let answer = () => {};
  // One promise for all senders, so no row can be made until `answer` is called. The opening must
  // end all the same.
  const looking = new Promise<UserInfo>((done) => {
    answer = () => done(new UserInfo({ id: ben }));
  });
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockReturnValue(looking);
  const { messages } = open();
  await messages.opening;
  expect(messages.rows).toEqual([]);
  answer();
  await until(() => expect(messages.rows).toHaveLength(60));
  // The messages are a minute apart and a time needs more than five since the last, so it stands
  // above 1, 7, 13 and so on up to 55: ten of them.
  expect(messages.rows.filter(({ showDateTime }) => showDateTime)).toHaveLength(10);
});

test.each([
  ['refused', false, '你好呀'],
  ['sent', true, ''],
])('first words that the opener of the chat has %s', async (_, isSent, left) => {
  // Gives back nothing in either case. The composer can tell that the words were sent only by the
  // message that `dispatchSent` brings.
  const first = async (text: string) => {
    await Promise.resolve();
    if (isSent) dispatchSent(row(message(7, text, 59, anna)));
  };
  chat = new ChatController({ kind: 'half', user: new UserInfo({ id: ben }), first }).begin();
  const { composer, messages } = chat;
  // Unsent text outlasts its chat, so the field may still hold some from a test above.
  composer.setText('');
  expect(await composer.say('你好呀')).toBe(isSent);
  expect([composer.text, messages.rows.length]).toEqual([left, isSent ? 1 : 0]);
});

/**
 * Coming back also needs the event, as the state alone tells nobody.
 */
const away = (isAway: boolean) => {
  Dadavav.instance.appLifecycleState = isAway ? 'paused' : 'resumed';
  if (!isAway) emiter.emit('app_lifecycle_resumed');
};

test.each<[what: string, turn: (isAway: boolean) => void]>([
  ['the app is away', away],
  ['another page lies over the chat', (isCovered) => chat?.cover(isCovered)],
])(
  'messages that come while %s count as read once the chat is in sight again, and not if it closes before',
  async (_, turn) => {
    const { messages } = open();
    await messages.opening;
    const receipts = vi.mocked(imClient.sendReadReceipt).mock;
    turn(true);
    dispatchReceived(row(message(1, '在吗')));
    await until(() => expect(messages.rows).toHaveLength(1));
    // Time for a wrong receipt to go out; without the pause the check would pass too early.
    await new Promise((rest) => setTimeout(rest, 50));
    expect(receipts.calls).toEqual([]);
    turn(false);
    await until(() => expect(receipts.calls).toEqual([[String(ben), start + MINUTE]]));
    turn(true);
    dispatchReceived(row(message(2, '快来上麦')));
    await until(() => expect(messages.rows).toHaveLength(2));
    chat?.end();
    // Set without the event, after the chat has ended. It also restores the state for the tests
    // that follow.
    Dadavav.instance.appLifecycleState = 'resumed';
    await new Promise((rest) => setTimeout(rest, 50));
    expect(receipts.calls).toHaveLength(1);
  },
);

test('many messages at once get few read receipts, and the last one is right also if the chat closes', async () => {
  const { messages } = open();
  await messages.opening;
  for (let i = 1; i <= 200; i++) {
    dispatchReceived(row(message(i, `${i}`, i / 100)));
    // A pause after each 20 makes ten bursts, so fewer than ten receipts means that even bursts
    // share one.
    if (i % 20 === 0) await new Promise((soon) => setTimeout(soon));
  }
  await until(() => expect(messages.rows).toHaveLength(200));
  // Ends right after the last row has come, when its receipt may still be due. That one has to go
  // out nevertheless, with the time of message 200, two minutes after `start`.
  chat?.end();
  const receipts = vi.mocked(imClient.sendReadReceipt).mock;
  await until(() => expect(receipts.lastCall).toEqual([String(ben), start + 2 * MINUTE]));
  expect(receipts.calls.length).toBeLessThan(10);
});
