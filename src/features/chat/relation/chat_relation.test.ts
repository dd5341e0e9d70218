import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { giftAction } from '#/api/gift_action';
import { maidianApi } from '#/api/maidian';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as portraits from '#/components/dialog/portrait_prompt';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { replyCache, UnlockWay } from '#/control/message/reply_cache';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { setHasVideoCallWithTargetUser } from '#/utils/prefs/chat';
import { as, world } from '../../../../sandbox/test_services';
import { type ChatAbout, ChatController } from '../chat_controller';
import { giveInChat } from '../gifts/give_in_chat';
import { neededFor } from '../limited_media';
import { ChatRelation } from './chat_relation';
import { ChatUnlocking } from './unlocking';

const config = DorvZTConfigManager.instance;
const kept = { ...config };
let me: number;
let other: number;
let chat: ChatController | undefined;
const tracked = vi.fn();

beforeEach(() => {
  [me, other] = [world.settle('他').id, world.settle('她', 1).id];
  as({ id: me, gender: Gender.male });
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(maidianApi, 'upload').mockImplementation(tracked.mockReset());
});
afterEach(() => {
  chat?.end();
  registry.clear();
  Object.assign(config, kept);
});

function open(gender = Gender.female, about: Partial<ChatAbout> = {}) {
  chat = new ChatController({ kind: 'full', user: new UserInfo({ id: other, gender }), ...about }).begin();
  return { relation: chat.part(ChatRelation) as ChatRelation, unlocking: chat.part(ChatUnlocking) as ChatUnlocking };
}
const offers = () => tracked.mock.calls.filter(([event]) => event === 'chat_follow_show').length;

test('the two follow each other, and hear of it', async () => {
  const { relation } = open();
  await relation.refresh();
  expect([relation.relationLevel?.isFollowing, relation.isFollowedByTarget, offers()]).toEqual([false, false, 1]);
  await relation.follow.run();
  await relation.refresh();
  world.follows.set(other, me);
  await chat?.messages.onMessagesSkipped(); // the phone was offline then
  await vi.waitFor(() => expect(relation.isFollowedByTarget).toBe(true));
  expect([relation.relationLevel?.isFollowing, offers()]).toEqual([true, 1]);
});

test('no condition is asked for before the relation of the two is known', async () => {
  const { relation } = open();
  const needed = () => chat && neededFor('sendVoiceMsg', chat);
  expect([needed(), relation.isFollowedByTarget]).toEqual([undefined, undefined]);
  await relation.refresh();
  expect([needed(), relation.isFollowedByTarget]).toEqual([UnlockWay.friendship, false]);
});

test('close friends stay close while the server does not answer', async () => {
  world.closeFriends.set(me, other);
  const { relation } = open();
  await relation.known;
  vi.spyOn(friendAction, 'doGetRelationWithUser').mockResolvedValue(undefined);
  await relation.refresh();
  const saying = { words: '你好', forceCarryPush: false };
  await relation.maySay(saying);
  expect([relation.isCloseFriend, saying.forceCarryPush]).toEqual([true, true]);
});

test('a chat that closes before the distance is known leaves the user’s record as it was', async () => {
  const user = new UserInfo({ id: other, distance: '1.2km' });
  const { relation } = open(Gender.female, { user });
  chat?.end();
  await relation.located;
  expect(user.distance).toBe('1.2km');
});

test('after a gift the two are close friends also if the answers about it get lost', async () => {
  const { relation } = open();
  await relation.known;
  vi.spyOn(giftAction, 'sendGiftInChat').mockImplementation(async () => {
    world.closeFriends.set(me, other);
    return new ApiResponse(-1);
  });
  vi.spyOn(friendAction, 'doGetRelationWithUser').mockResolvedValueOnce(undefined);
  await giveInChat({ gift: new GiftModel({ id: 1, price: 0 }), to: new UserInfo({ id: other }), tab: Tab.normal });
  await vi.waitFor(() => expect(relation.isCloseFriend).toBe(true), { timeout: 6000 });
});

test.each<[string, mine: Gender, theirs: Gender, isOn: number, hadCall: boolean, isOffered: boolean]>([
  ['where the server says so', Gender.female, Gender.male, 1, false, true],
  ['not where it says something else', Gender.female, Gender.male, 2, false, false],
  ['to those who have had one', Gender.female, Gender.male, 0, true, true],
  ['not to two women', Gender.female, Gender.female, 1, true, false],
  ['not to somebody who has not told yet', Gender.female, Gender.unknown, 1, true, false],
])('a video call is offered %s', (_, mine, theirs, isOn, hadCall, isOffered) => {
  as({ id: me, gender: mine });
  config.imIsShowVideo = isOn;
  if (hadCall) setHasVideoCallWithTargetUser(other);
  expect(open(theirs).relation.showIcon).toBe(isOffered);
});

test('a half chat offers a video call only if its opener asks for it', () => {
  config.imIsShowVideo = 1;
  const shown = [true, false].map((showVideoIcon) => {
    const { relation } = open(Gender.female, { kind: 'half', showVideoIcon });
    chat?.end();
    return relation.showIcon;
  });
  expect(shown).toEqual([true, false]);
});

test('an open chat offers the video call as soon as the configuration allows it', async () => {
  as({ id: me, gender: Gender.female });
  config.imIsShowVideo = 0;
  const { relation } = open(Gender.male);
  await Promise.all([relation.known, relation.located, relation.refresh()]);
  await new Promise((rest) => setTimeout(rest, 100));
  const seen: boolean[] = [];
  relation.subscribe(() => seen.push(relation.showIcon));
  config.imIsShowVideo = 1;
  emiter.emit(CONFIG_LOADED);
  await vi.waitFor(() => expect(seen.at(-1)).toBe(true));
});

test.each<[UnlockWay, isOn: boolean, role: number, asksFor: string | undefined]>([
  [UnlockWay.none, true, 0, undefined],
  [UnlockWay.friendship, true, 0, undefined],
  [UnlockWay.portrait, true, 0, '上传真实头像'],
  [UnlockWay.face, true, 0, '通过真人认证'],
  [UnlockWay.realName, true, 0, '通过真人实名认证'],
  [UnlockWay.vip, true, 0, '开通VIP'],
  [UnlockWay.vip, false, 0, undefined],
  [UnlockWay.vip, true, 1, undefined],
])('way %i, switched on: %s, role %i: the next message asks for %s', async (way, isOn, role, asksFor) => {
  const user = Dadavav.instance.currentLogonUser;
  if (user) user.role = role;
  config.enableUnlockImSendMsg = isOn;
  vi.spyOn(replyCache, 'shouldUnlockToChatWithTargetUser').mockReturnValue(way);
  const dialog = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(false);
  const portrait = vi.spyOn(portraits, 'showPortraitPrompt').mockResolvedValue(undefined);
  const { unlocking } = open();
  const words = '你好';
  expect([await unlocking.maySay({ words, isProposed: true }), dialog.mock.calls]).toEqual([true, []]);
  expect(await unlocking.maySay({ words })).toBe(!asksFor);
  const shown = [dialog.mock.calls[0]?.[0].title, portrait.mock.calls[0]?.[0]].join('');
  if (asksFor) expect(shown).toContain(asksFor);
  else expect(shown).toBe('');
});

test('a text isn’t sent before the user has done what unlocks another chat', async () => {
  config.enableUnlockImSendMsg = true;
  const way = vi.spyOn(replyCache, 'shouldUnlockToChatWithTargetUser').mockReturnValue(UnlockWay.vip);
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(false);
  const first = vi.fn();
  open(Gender.female, { kind: 'half', first });
  await chat?.composer.say('你好');
  expect([first.mock.calls, chat?.composer.text]).toEqual([[], '你好']);
  way.mockReturnValue(UnlockWay.none);
  await chat?.composer.say('你好');
  expect(first).toHaveBeenCalledExactlyOnceWith('你好');
});
