/*
 * Drives the matchmaker's paid greetings through a real `MessageController`, with the server
 * played by `world` and the message service by spies on `imClient`. `beforeEach` logs in a
 * matchmaker with two users, `open` gives both a task and waits for their rows, and then a test
 * sends news through `tell` or messages through `said` and the dispatchers. Loading and ending
 * tasks are asynchronous, so their results are awaited with `soon`, while counts and earnings are
 * checked directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { BadgeManager } from '#/control/badge_manager';
import { ImMessageText } from '#/features/chat/messages';
import { dispatchReceived, dispatchSent } from '#/features/chat/open_chats';
import { forgetShownConversations } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import { ActivityDetailInfo, GreetingNews } from '#/model/paid_greeting';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation, ImMessage } from '#/platform/im/types';
import { as, world } from '../../../sandbox/test_services';
import { MessageController } from './message_controller';
import { ChatNewMessageController } from './paid_greetings';

/**
 * The same numbers as `News` in `paid_greetings.ts`, which isn't exported; a change there has to
 * be made here too.
 */
const [ASSIGNED, DONE, OVER] = [1, 2, 3];
/**
 * The limit has to outlast `FAREWELL`, the 2000 ms for which an unanswered chat stays after its
 * task.
 */
const soon = (check: () => void) => vi.waitFor(check, { timeout: 12_000, interval: 5 });

const user = () => Dadavav.instance.currentLogonUser as UserInfo;
let me: number;
let him: number;
let her: number;
/**
 * What the message service holds, by user id. The spy looks here at each call, so a test can add
 * conversations after `open`; a user without an entry gets null.
 */
let written: Record<string, Partial<ImConversation>>;
let removed: string[];

beforeEach(() => {
  me = world.settle(`红娘${Math.random()}`, 1, 1).id;
  [him, her] = [world.settle('他', 2).id, world.settle('她', 1).id];
  as({ id: me });
  // Comes after `as`, because `user` reads whoever is logged in at that moment.
  user().role = 1;
  forgetShownConversations();
  written = {};
  removed = [];
  vi.spyOn(imClient, 'getBlockedConversations').mockResolvedValue({ code: 0, list: [] });
  vi.spyOn(imClient, 'getConversations').mockResolvedValue([]);
  vi.spyOn(imClient, 'getConversation').mockImplementation(async (_, uid) => (written[uid] as ImConversation) ?? null);
  // `push` returns the new length, at least 1, so each removal is noted and also reported as
  // successful.
  vi.spyOn(imClient, 'removeConversation').mockImplementation(async (_, uid) => !!removed.push(uid));
  vi.spyOn(imClient, 'deleteMessages').mockResolvedValue(0);
});
// The registry and the badges are shared by all tests here, so they are emptied before the next
// one puts in its own controller.
afterEach(() => {
  registry.clear();
  BadgeManager.instance.clear();
});

/**
 * `uid` is the other side, whoever wrote last; `conversationWith(him, me)` is his conversation
 * with her words as the latest.
 */
const conversationWith = (uid: number, sender = uid): ImConversation => ({
  ...{
    conversationType: 1,
    targetId: String(uid),
    unreadMessageCount: 1,
    sentTime: 2000,
    senderUserId: String(sender),
  },
  ...{ objectName: 'RC:TxtMsg', latestMessageContent: new TextMessage('你好') },
});

/** The matchmaker greets both, and opens her conversations. */
async function open() {
  // The tasks must exist before the controller is made, since its first load is what finds them.
  for (const uid of [him, her]) world.paidGreetings.greet(me, uid);
  const list = registry.put(new MessageController());
  const greetings = list.source(ChatNewMessageController) as ChatNewMessageController;
  await soon(() => expect(greetings.rows).toHaveLength(2));
  return { list, greetings };
}
const tell = (uid: number, msgType: number, earned = {}) =>
  emiter.emit('hide_chat_make_friends_reward', { uid, news: new GreetingNews({ msgType, ...earned }) });

let count = 0;
/**
 * `to` names the conversation, not the reader: `said(him, him)` is his message to her, `said(me,
 * him)` hers to him. The default time is worked out before `count` rises, so the first message has
 * id 1 and adds 0 ms, the second id 2 and adds 1 ms, which keeps messages of the same millisecond
 * in order.
 */
const said = (by: number, to: number, sentTime = Date.now() + count) => {
  const rcMsg = { conversationType: 1, targetId: String(to), messageId: ++count, sentTime };
  return new ImMessageText({
    sender: new UserInfo({ id: by }),
    rcMsg: { ...rcMsg, objectName: 'RC:TxtMsg' } as ImMessage,
  });
};

test('whoever is given to her later has his place also if the answer about his task is lost', async () => {
  const { greetings } = await open();
  const third = world.settle('第三个', 2).id;
  world.paidGreetings.greet(me, third);
  // Only the first answer fails. The third user came after the list was loaded, so `learn` alone
  // can bring his task, by asking again.
  vi.spyOn(chatMakeFriendsAction, 'getActivityInfo').mockResolvedValueOnce(new ApiResponse(-1));
  tell(third, ASSIGNED);
  await soon(() => expect(greetings.taskWith(third)).toBeTruthy());
});

test('when she has been away, whoever was given to her meanwhile has his place, and whose time is up has none', async () => {
  const { greetings, list } = await open();
  const third = world.settle('第三个', 2).id;
  world.paidGreetings.greet(me, third);
  // His absence from the list doesn't end his task by itself: `getTaskUserList` asks about him
  // through `learn`, which ends it only if the answer says it is over.
  const tasks = world.paidGreetings.of(me).filter(({ uid }) => uid !== him);
  vi.spyOn(world.paidGreetings, 'of').mockReturnValue(tasks);
  world.paidGreetings.today(me).income = 5;
  await list.onMessagesSkipped();
  await soon(() => expect([him, her, third].map((uid) => !!greetings.taskWith(uid))).toEqual([false, true, true]));
  await soon(() => expect(greetings.status?.income).toBe(5));
});

test('a turn takes words of both, wherever the matchmaker reads them', async () => {
  const { greetings, list } = await open();
  // While his task runs, `owns` claims him for the greetings, so the main list must not show him.
  expect(list.conversationItemList.some(({ key }) => key === `1_${him}`)).toBe(false);
  dispatchReceived(said(him, him));
  dispatchReceived(said(him, him));
  dispatchSent(said(me, him));
  // Two messages from him and one from her make one turn, not two. No chat page is open; the
  // counters that `#count` registered do the work.
  expect(greetings.taskWith(him)).toMatchObject({ receiveCount: 2, sendCount: 1, complete: 1 });
  expect(greetings.taskWith(her)).toMatchObject({ receiveCount: 0, complete: 0 });
});

test('a talk ends when the server says so, and nobody’s words are lost', async () => {
  const { greetings, list } = await open();
  written[him] = conversationWith(him, me);
  written[her] = conversationWith(her, me);
  // `#end` looks for a message by the user himself: his talk is kept, while hers, with only the
  // matchmaker's words, is deleted.
  const writers: Record<string, number[]> = { [him]: [me, him], [her]: [me] }; // he has written earlier
  vi.spyOn(imClient, 'getHistory').mockImplementation(
    async (_, uid) => writers[uid]?.map((id) => ({ senderUserId: String(id) }) as ImMessage) ?? [],
  );
  await list.onImConversationChanged(conversationWith(him, me));
  tell(him, DONE, { incomeToday: 12.5, incomeLatest: 5 });
  tell(her, OVER);
  // `#take` sets both sums before it returns, so there is nothing to wait for, and the news that
  // her task is over leaves them alone.
  expect([greetings.status?.income, greetings.latestIncome]).toEqual([12.5, 5]);
  // He leaves the map once his history is read, she only after `FAREWELL`.
  await soon(() => expect(greetings.chatUserMap.size).toBe(0));
  expect(list.conversationItemList.map(({ key }) => key)).toContain(`1_${him}`);
  await soon(() => expect(list.conversationItemMap.has(`1_${her}`)).toBe(false));
  expect(removed).not.toContain(String(him));
});

test('only matchmakers are offered them, from the moment they are one', async () => {
  user().role = 0;
  const greetings = registry.put(new MessageController()).source(ChatNewMessageController) as ChatNewMessageController;
  // The activity is loaded whatever the role, so this shows that the role alone keeps the
  // greetings off.
  await soon(() => expect(greetings.activity?.enable).toBe(1));
  expect(greetings.getActivityInTimeBool()).toBe(false);
  user().role = 1;
  emiter.emit('user_change_role_notification');
  // The status is read only when greetings are on, so its presence shows that the event led to a
  // new load.
  await soon(() => expect(greetings.status).toBeDefined());
  expect(greetings.getActivityInTimeBool()).toBe(true);
  world.paidGreetings.greet(me, him);
  tell(him, ASSIGNED);
  await soon(() => expect(greetings.rows).toHaveLength(1));
});

// Two rounds bring the first task from 4 to its total of 5 and no further; the second, with a
// total of 7, goes from 4 to 6, and its `receiveCount` of 6 stays as it was.
test.each([
  [
    { total: 5, complete: 4, receiveCount: 1, sendCount: 4 },
    { complete: 5, receiveCount: 3, sendCount: 5 },
  ],
  [
    { total: 7, complete: 4, receiveCount: 6, sendCount: 5 },
    { complete: 6, receiveCount: 6, sendCount: 7 },
  ],
])('a round that the server gives counts once: %j', (before, after) => {
  const task = Object.assign(new ActivityDetailInfo(), before);
  for (const _ of [1, 2]) task.countRound();
  expect(task).toMatchObject(after);
});
