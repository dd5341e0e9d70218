/*
 * Runs the list of conversations on a mocked message service and checks the order of its rows, its
 * paging and its badges. The mocked reads take their pages from `stored`, so a test changes what
 * the next read brings by changing that array. Tests start the controller, mostly through `open`,
 * then send it messages or delete rows and look at `keys` and `unread`. The registry and the
 * badges are shared, so they are cleared after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { registry } from '#/base/controller';
import { BadgeManager } from '#/control/badge_manager';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { forgetShownConversations } from '#/features/chat/shown_conversations';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { as, world } from '../../../sandbox/test_services';
import { MarriageCorner } from './card_likes';
import { deleteConversation } from './delete_conversation';
import { MessageController } from './message_controller';
import {
  type ConversationModel,
  ImConversationCallHistory,
  ImConversationFollow,
  type ImConversationPrivate,
} from './models';
import { RelationCounts } from './relation_counts';

const me = 100021;
/**
 * At most 45 people, which makes two full pages of 20 and a short one of 5.
 */
const others = () => [...world.people.keys()].filter((uid) => uid !== me && !world.likes.has(uid, me)).slice(0, 45);

/** As this phone keeps them, the latest first. */
let stored: ImConversation[];

/**
 * The time decides the place in the list, and the sender is the other user, as for a received
 * message.
 */
const conversation = (uid: number, sentTime: number, unreadMessageCount = 0): ImConversation => ({
  ...{ conversationType: 1, targetId: String(uid), unreadMessageCount, sentTime, senderUserId: String(uid) },
  ...{ objectName: 'RC:TxtMsg', latestMessageContent: new TextMessage('你好') },
});

beforeEach(() => {
  as({ id: me, gender: 2 });
  // The record of shown conversations lies outside the controller; left over from another test, it
  // would let rows in before the server has told about their users.
  forgetShownConversations();
  stored = others().map((uid, i) => conversation(uid, 1000 - i));
  vi.spyOn(imClient, 'getBlockedConversations').mockResolvedValue({ code: 0, list: [] });
  // Reads strictly before the given time, or from the latest when it is 0. A first page from 1000
  // to 981 is thus followed by one that starts at 980. Times have to differ, or a conversation at
  // the border of two pages would be lost.
  vi.spyOn(imClient, 'getConversations').mockImplementation(async (_types, count, before) =>
    stored.filter(({ sentTime }) => !before || sentTime < before).slice(0, count),
  );
  // Both report success but leave `stored` as it is.
  for (const removal of ['removeConversation', 'clearUnread'] as const)
    vi.spyOn(imClient, removal).mockResolvedValue(true);
  vi.spyOn(imClient, 'deleteMessages').mockResolvedValue(0);
  // These rows stand there whatever is stored.
  vi.spyOn(MarriageCorner.prototype, 'onLoad').mockResolvedValue(true);
  for (const count of ['countVisitors', 'handleUpdateLikeMessage'] as const)
    vi.spyOn(RelationCounts.prototype, count).mockResolvedValue(new ApiResponse(0));
});
afterEach(() => {
  registry.clear();
  BadgeManager.instance.clear();
});

async function open() {
  const list = registry.put(new MessageController());
  // Both flags are needed: `isLoading` is also false before loading starts, and `isKnown` turns
  // true while rows of new people are still awaited.
  await vi.waitFor(() => expect([list.isKnown, list.isLoading]).toEqual([true, false]), { timeout: 5000, interval: 5 });
  return list;
}
const keys = (list: MessageController) => list.conversationItemList.map(({ key }) => key);
/**
 * Read from the badge manager, where `sort` writes the sum anew each time.
 */
const unread = () => BadgeManager.instance.getBadgeCount('privateMsgUnread');

test('pages follow each other up to the oldest conversation', async () => {
  const list = await open();
  expect(keys(list)).toEqual(stored.slice(0, 20).map(({ targetId }) => `1_${targetId}`));
  // With 45 stored, the list grows from 20 to 40 and then 45. The short page sets `noMore`, so the
  // last call returns without reading.
  await list.handleOnLoad();
  await list.handleOnLoad();
  await list.handleOnLoad();
  const house = 'system_conversation'; // without a message it stands below all others
  expect([keys(list).length, keys(list).at(-1), list.noMore]).toEqual([stored.length + 1, house, true]);
});

test('older conversations are loaded when most of the list was deleted', async () => {
  const list = await open();
  // `slice` gives a copy that stays the same while each deletion replaces the list. Two of 20 rows
  // would remain, but below 10 the controller loads more by itself, without the deletion waiting
  // for it.
  for (const { item } of list.conversationItemList.slice(0, 18))
    await deleteConversation(item as ImConversationPrivate);
  await vi.waitFor(() => expect(keys(list).length).toBeGreaterThan(9));
});

test('a message brings its conversation to the top, and counts unless that is muted', async () => {
  const list = await open();
  const [, , third] = others();
  // 2000 is later than the newest stored time, 1000, so the third row moves to the top.
  await list.onImConversationChanged(conversation(Number(third), 2000, 3));
  expect([keys(list)[0], unread()]).toEqual([`1_${third}`, 3]);
  handleConversationNotificationBlocked(`1_${third}`);
  expect(unread()).toBe(0);
  // The 3 unread messages count again, so the 0 after the deletion comes from the missing row and
  // not from muting.
  handleConversationNotificationBlocked(`1_${third}`, false);
  await deleteConversation(list.conversationItemList[0]?.item as ImConversationPrivate);
  expect([keys(list).includes(`1_${third}`), unread()]).toEqual([false, 0]);
});

test('a conversation whose last message can’t be read stays in the list', async () => {
  const [first] = stored;
  const unreadable = { body: '{', user: { id: first?.targetId } };
  // Changes the stored conversation in place, before `open` reads it.
  Object.assign(first ?? {}, {
    ...{ objectName: 'QV:PrivateCtrlMsgP', originContentMap: unreadable, latestMessageContent: undefined },
  });
  expect(keys(await open())[0]).toBe(`1_${first?.targetId}`);
});

test('banned users have no row, and the badges don’t change any more after the logout', async () => {
  const [first] = others();
  world.accounts.bans.set(Number(first), { duration: '7天', reason: '发布广告', deduct_diamond: 500 });
  const list = await open();
  // The controller removes banned users after loading without awaiting it, so the row may still be
  // there for a moment.
  await vi.waitFor(() => expect(keys(list)).not.toContain(`1_${first}`), { interval: 5 });
  world.accounts.bans.clear();
  registry.clear();
  // Any recount would overwrite this 7. `sort` returns at once in a closed controller, so neither
  // the new followers nor the 5 unread messages change a badge.
  BadgeManager.instance.setBadgeCount('privateMsgUnread', 7);
  list.put(new ImConversationFollow(4, 3000, []));
  await list.onImConversationChanged(conversation(Number(others()[3]), 4000, 5));
  expect([unread(), BadgeManager.instance.getBadgeCount('followMeUnread')]).toEqual([7, 0]);
});

// The first page covers 1000 to 981. 995.5 falls below the five rows from 1000 to 996, so its
// place is 5. Followers at time 5 are older than the page and wait outside the list, while a call
// of the same time stands below the 20 loaded rows.
test.each<[what: string, item: ConversationModel, place: number]>([
  ['new followers', new ImConversationFollow(1, 995.5, []), 5],
  ['followers of long ago', new ImConversationFollow(1, 5, []), -1],
  ['an old call', new ImConversationCallHistory(1, 5, 0, '', ''), 20],
])('%s stand where their time is loaded', async (_, item, place) => {
  const list = await open();
  list.put(item);
  expect(keys(list).indexOf(item.key)).toBe(place);
});

test('a message that comes while the first page is being read is shown', async () => {
  const [first = 0] = others();
  const old = [...stored];
  let answer = (_: ImConversation[]) => {};
  // Holds back the first page until the test calls `answer`.
  const reading = new Promise<ImConversation[]>((done) => {
    answer = done;
  });
  vi.mocked(imClient.getConversations).mockReturnValueOnce(reading);
  const list = registry.put(new MessageController());
  // Loading has begun by then, so the held answer goes to the first page and the read for skipped
  // messages gets the current `stored`.
  await vi.waitFor(() => expect(list.isLoading).toBe(true));
  stored = [conversation(first, 5000, 4), ...old.slice(1)];
  void list.onMessagesSkipped();
  // This page still has the conversation at 1000 without unread messages. Whichever read is taken
  // last, the state of 5000 has to win.
  answer(old.slice(0, 20));
  await vi.waitFor(() => expect([keys(list)[0], unread()]).toEqual([`1_${first}`, 4]));
});

test('after a long absence all conversations with new messages come up', async () => {
  const list = await open();
  await list.handleOnLoad();
  // Thirty changed conversations need two reads, of 20 and 10; stopping after the first would
  // count only 20.
  stored = stored.slice(0, 30).map((one, i) => ({ ...one, sentTime: 3000 - i, unreadMessageCount: 1 }));
  await list.onMessagesSkipped();
  expect(unread()).toBe(30);
});

test('an older state of a conversation doesn’t replace a newer one', async () => {
  const list = await open();
  const [first = 0] = others();
  await list.onImConversationChanged(conversation(first, 5000, 2));
  // Its time, 4000, lies before the 5000 already shown, so the row keeps its 2 unread messages.
  await list.onImConversationChanged(conversation(first, 4000, 1));
  expect([list.conversationItemList[0]?.item.messageSendTime, unread()]).toEqual([5000, 2]);
});

test('a stranger’s first message is shown once the server tells that the stranger isn’t hidden', async () => {
  const list = await open();
  const { id } = world.settle('新人', 1);
  Object.assign(world.people.get(id) ?? {}, { vip_info: { vip: { status: 0 }, svip: { status: 0 } } });
  world.unhidden.set(me, id);
  // The question about hidden users is set to fail with -1. The message is held until that
  // question is answered, so the test doesn't await it but watches for the row.
  world.faults.order({ at: '/api/user/message/mget_hide_user', code: -1 });
  void list.onImConversationChanged(conversation(id, 6000, 1));
  await vi.waitFor(() => expect(keys(list)[0]).toBe(`1_${id}`), { timeout: 5000, interval: 5 });
  expect(unread()).toBe(1);
});
