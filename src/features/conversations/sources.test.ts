import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { matchAction } from '#/api/match_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { BadgeManager } from '#/control/badge_manager';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { forgetShownConversations } from '#/features/chat/shown_conversations';
import { CornerManager } from '#/features/clubs/club_manager';
import { notices } from '#/features/notices/notices';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as host from '#/platform/host';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { DorvLocation } from '#/plugins/dorv_location/dorv_location';
import { as, world } from '../../../sandbox/test_services';
import { Action } from '../../../sandbox/world/calls';
import type { Club } from '../../../sandbox/world/clubs';
import type { Person } from '../../../sandbox/world/person';
import { AnonymousMatches } from './anonymous_matches';
import { MarriageCorner } from './card_likes';
import type { ImConversationItemController } from './conversation_item';
import { MessageController } from './message_controller';
import type { ImConversationPrivate } from './models';
import { RecommendedPeople } from './recommended_people';
import { RelationCounts } from './relation_counts';

const me = 100023;
const config = DorvZTConfigManager.instance;
const other = (at: number) => [100022, 100024, 100026, 100028, 100032][at] ?? 0;
let stored: ImConversation[];

const conversation = (uid: number, sentTime: number, unreadMessageCount = 0): ImConversation => ({
  ...{ conversationType: 1, targetId: String(uid), unreadMessageCount, sentTime, senderUserId: String(uid) },
  ...{ objectName: 'RC:TxtMsg', latestMessageContent: new TextMessage('你好') },
});

beforeEach(() => {
  as({ id: me, gender: 2 });
  forgetShownConversations();
  stored = [0, 1, 2, 3, 4].map((at) => conversation(other(at), 1000 - at));
  vi.spyOn(imClient, 'getBlockedConversations').mockResolvedValue({ code: 0, list: [] });
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(imClient, 'getConversations').mockImplementation(async () => stored);
  vi.spyOn(DorvLocation, 'hasLocationPermission').mockResolvedValue(true);
  Object.assign(config, { socialRecommendConfig: { onoff: 1, position: 2, show_limit: 2 }, imIsShowVideo: 1 });
});
afterEach(() => {
  config.reset();
  world.faults.clear();
  registry.clear();
  BadgeManager.instance.clear();
});

const keys = (list: MessageController) => list.conversationItemList.map(({ key }) => key);
const soon = (check: () => void) => vi.waitFor(check, { timeout: 5000, interval: 5 });

async function open() {
  const list = registry.put(new MessageController());
  await soon(() => expect(list.conversationItemMap.size).toBeGreaterThan(5));
  return list;
}

/** Only those to whom the user talks. */
function hideOtherRows() {
  for (const { prototype } of [MarriageCorner, RelationCounts]) vi.spyOn(prototype, 'onLoad').mockResolvedValue(true);
}

test('recommended users have a row at the configured place while the configuration wants it', async () => {
  hideOtherRows();
  const list = await open();
  await soon(() => expect(keys(list).indexOf('recommend_user')).toBe(1));
  list.source(RecommendedPeople)?.setRecommendUsers([]);
  expect(keys(list)).not.toContain('recommend_user');
  await list.source(RecommendedPeople)?.onLoad();
  expect(keys(list)).toContain('recommend_user');
  config.imIsShowVideo = 0;
  list.sort();
  expect(keys(list)).toEqual([...stored.map(({ targetId }) => `1_${targetId}`), 'system_conversation']);
});

test('the recommender stands on top, and goes back among the others when another one is set', async () => {
  hideOtherRows();
  const list = await open();
  const user = Dadavav.instance.currentLogonUser as UserInfo;
  const bindTo = (uid: number) => {
    user.recommendUid = uid;
    emiter.emit('current_user_info.update', user);
  };
  bindTo(100001);
  await soon(() => expect(keys(list)[0]).toBe('1_100001'));
  bindTo(other(4));
  await soon(() => expect([keys(list)[0], keys(list).at(-1)]).toEqual([`1_${other(4)}`, '1_100001']));
  bindTo(0);
  await soon(() => expect(keys(list)[0]).toBe(`1_${other(0)}`));
});

test('distance and online state stay in the row when a new message comes', async () => {
  const list = await open();
  const { item } = list.conversationItemMap.get(`1_${other(0)}`) as ImConversationItemController<ImConversationPrivate>;
  await soon(() => expect(item.distance).toMatch(/km/));
  await list.onImConversationChanged(conversation(other(0), 2000, 1));
  const newer = list.conversationItemMap.get(item.key)?.item as ImConversationPrivate;
  expect([newer === item, newer.distance, newer.targetUser.alinestatus]).toEqual([
    false,
    item.distance,
    world.people.get(other(0))?.alinestatus,
  ]);
});

test('the relation with another user is asked for again when the logged-in user follows or unfollows', async () => {
  const uid = other(1);
  const relation = () => {
    const { isFan, isMutualFriend } = UserRelationshipManager.instance.relationWith(uid) ?? {};
    return { isFan, isMutualFriend };
  };
  await open();
  await soon(() => expect(relation()).toEqual({ isFan: false, isMutualFriend: false }));
  world.follows.set(uid, me);
  await friendAction.doPostFollowWithUserId(uid);
  await soon(() => expect(relation().isMutualFriend).toBe(true));
  await friendAction.doPostCancleFollowWithUserId(uid);
  await soon(() => expect(relation()).toEqual({ isFan: true, isMutualFriend: false }));
});

test('visitors and followers count until their pages are opened', async () => {
  const list = await open();
  world.follows.set(100030, me);
  world.visits.set(100030, me);
  const relations = list.source(RelationCounts) as RelationCounts;
  emiter.emit('visitor_message');
  const count = (badge: 'followMeUnread' | 'visitorUnread') => BadgeManager.instance.getBadgeCount(badge);
  await soon(() => expect([count('followMeUnread') > 0, count('visitorUnread') > 0]).toEqual([true, true]));
  await relations.onLoad();
  const [followers, visitors] = [count('followMeUnread'), count('visitorUnread')];

  world.faults.order({ at: '/api/user/relation/new/num', code: 500 });
  await relations.onLoad();
  expect([count('followMeUnread'), count('visitorUnread')]).toEqual([followers, visitors]);
  world.faults.clear();

  const row = list.conversationItemMap.get('follow_conversation');
  if (row) list.see(row);
  expect([count('followMeUnread'), count('visitorUnread')]).toEqual([0, visitors]);
});

test.each<[when: string, learn: (list: MessageController) => unknown]>([
  ['from an absence', (list) => list.onMessagesSkipped()],
  ['just now', () => notices[Kind.dynamicDetailUpdate]?.({} as PrivateMessageCtrl)],
])('news about the user’s moments %s count, also if the first answer is lost', async (_, learn) => {
  const list = await open();
  const told = vi.spyOn(dynamicAction, 'doGetNoticeList').mockResolvedValue(new ApiResponse(0, '', [{}, {}] as never));
  told.mockResolvedValueOnce(new ApiResponse(-1));
  onTestFinished(() => told.mockRestore());
  await learn(list);
  await soon(() => expect(BadgeManager.instance.getBadgeCount('dynamicUnread')).toBe(2));
});

test('rows whose first answers are lost come later', async () => {
  const [master, stranger] = [100002, 100034];
  CornerManager.instance.clear();
  const { gid } = world.clubs.find(({ members }) => members.has(me)) ?? {};
  (Dadavav.instance.currentLogonUser as UserInfo).recommendUid = master;
  config.showMatch = true;
  const matches = vi.spyOn(matchAction, 'doGetMatchList').mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(imClient, 'getConversation').mockImplementation(async (conversationType, targetId) =>
    conversationType === 3 ? { ...conversation(master, 1000), conversationType, targetId } : null,
  );
  const rows = ['follow', 'visitor', 'blind_like_me'].map((kind) => `${kind}_conversation`);
  rows.push('recommend_user', `3_${gid}`, `1_${master}`);
  world.faults.order({ at: '/api/', code: -1, times: Infinity });
  const list = registry.put(new MessageController());
  await new Promise((asked) => setTimeout(asked, 500));
  expect([list.isKnown, rows.filter((key) => keys(list).includes(key))]).toEqual([true, []]);
  world.faults.clear();
  matches.mockResolvedValue(new ApiResponse(0, '', { list: [{ uid: stranger }] }));
  emiter.emit('change_social_tab');
  await soon(() => expect(keys(list)).toEqual(expect.arrayContaining(rows)));
  await soon(() => expect(list.source(AnonymousMatches)?.rows.map(({ key }) => key)).toEqual([`1_${stranger}`]));
});

test('a club has its row as soon as somebody writes there after the user has joined, and none after the user has left', async () => {
  const { gid, members } = world.clubs.find((club) => !club.members.has(me)) as Club;
  const said = { ...conversation(other(0), 5000), conversationType: 3, targetId: String(gid) } as const;
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(said);
  vi.spyOn(imClient, 'removeConversation').mockResolvedValue(true);
  const list = await open();
  await soon(() => expect(CornerManager.instance.cornerList).not.toEqual([]));
  members.set(me, 0);
  onTestFinished(() => void members.delete(me));
  await list.onImConversationChanged(said);
  await soon(() => expect(keys(list)).toContain(`3_${gid}`));
  emiter.emit('remove_from_group', gid);
  await soon(() => expect(keys(list)).not.toContain(`3_${gid}`));
});

test('rows appear and disappear when the configuration comes late', async () => {
  const keysOf = ['system_conversation', 'blind_like_me_conversation'];
  const shown = (controller: MessageController) => keysOf.filter((key) => keys(controller).includes(key));
  vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
  const hidden = vi.spyOn(UserConfigManager.instance, 'profitHidden', 'get').mockReturnValue(true);
  const list = await open();
  await soon(() => expect(shown(list)).toEqual(['blind_like_me_conversation']));
  hidden.mockReturnValue(false);
  config.indexBlindDateEnable = true;
  emiter.emit('home_config_told');
  await soon(() => expect(shown(list)).toEqual(['system_conversation']));
});

test('a call has its row as soon as it is over, and a missed one counts', async () => {
  const list = await open();
  const missed = () => BadgeManager.instance.getBadgeCount('companyCallHistoryUnread');
  expect([keys(list).includes('call_history_conversation'), missed()]).toEqual([false, 0]);
  const called = world.people.get(me) as Person;
  const caller = world.settle('来电', called.gender === 1 ? 2 : 1);
  const { id } = world.calls.call(caller, called);
  world.calls.end(caller.id, id, Action.Cancel);
  const message = { ctrlType: Kind.companyRoomVideoCallRecord, sender: new UserInfo({ id: caller.id }), extra: '{}' };
  notices[message.ctrlType]?.(message as PrivateMessageCtrl);
  await soon(() => expect([keys(list).includes('call_history_conversation'), missed()]).toEqual([true, 1]));
  // No message tells of a call that ended during an absence.
  world.calls.end(caller.id, world.calls.call(caller, called).id, Action.Cancel);
  await list.onMessagesSkipped();
  await soon(() => expect(missed()).toBe(2));
});

test('a greeting from a stranger counts at once and has no row', async () => {
  const list = await open();
  const greetings = () => BadgeManager.instance.getBadgeCount('likedMeUnread');
  await list.source(RelationCounts)?.onLoad();
  const before = greetings();
  const { id } = world.settle('路人', 1);
  Object.assign(world.people.get(id) ?? {}, { vip_info: { vip: { status: 0 }, svip: { status: 0 } } });
  world.likes.set(id, me);
  await list.onImConversationChanged(conversation(id, 3000, 1));
  await soon(() => expect(greetings()).toBe(before + 1));
  expect(keys(list)).not.toContain(`1_${id}`);
});
