import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { forgetShownConversations } from '#/features/chat/shown_conversations';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { as, world } from '../../../sandbox/test_services';
import { FollowMeController, LikedMeController } from './interested_people';

let me: number;
/** None of them is known to the user. */
let [admirer, stranger, fan]: number[] = [];

const said = (uid = 0, objectName = 'RC:TxtMsg'): ImConversation => ({
  ...{ conversationType: 1, targetId: String(uid), unreadMessageCount: 1, sentTime: 9, senderUserId: String(uid) },
  ...{ objectName, latestMessageContent: new TextMessage('你好') },
});
const soon = (check: () => void) => vi.waitFor(check, { timeout: 5000, interval: 5 });

async function open(list: LikedMeController | FollowMeController) {
  registry.put(list);
  await soon(() => expect(list.isKnown).toBe(true));
  return { list, uids: () => list.rows.map(({ item }) => item.targetUser.id) };
}

beforeEach(() => {
  me = world.settle('我').id;
  [admirer, stranger, fan] = ['喜欢的人', '陌生人', '粉丝'].map((name) => {
    const person = world.settle(name, 1);
    person.vip_info = { vip: { status: 0 }, svip: { status: 0 } } as never;
    return person.id;
  });
  as({ id: me });
  forgetShownConversations();
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
});
afterEach(() => registry.clear());

test('who likes the user leaves the list once she answers, and who greets her comes into it', async () => {
  world.likes.set(admirer ?? 0, me);
  const { list, uids } = await open(new LikedMeController());
  expect(uids()).toEqual([admirer]);
  world.likes.set(stranger ?? 0, me);
  await list.onImConversationChanged(said(stranger));
  expect(uids()).toEqual([stranger, admirer]);
  emiter.emit('conversation.unhidden', admirer ?? 0);
  expect(uids()).toEqual([stranger]);
});

test('only a follow brings somebody among those who follow the user; what they say shows in their row', async () => {
  world.follows.set(fan ?? 0, me);
  const { list, uids } = await open(new FollowMeController());
  world.likes.set(stranger ?? 0, me);
  await list.onImConversationChanged(said(stranger));
  await list.onImConversationChanged(said(fan));
  expect(uids()).toEqual([fan]);
  expect(list.rows[0]?.item.unreadMessageCount).toBe(1);
  await list.onImConversationChanged(said(stranger, 'QV:FollowMsg'));
  expect(uids()).toEqual([stranger, fan]);
});

test('a new follower who says nothing comes into the open list', async () => {
  const { uids } = await open(new FollowMeController());
  world.follows.set(fan ?? 0, me);
  emiter.emit('follow_me_message');
  await soon(() => expect(uids()).toEqual([fan]));
});
