import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher, sources } from '#/api/fetcher';
import { FriendListResponse, friendAction, VisitorRecordListResponse } from '#/api/friend_action';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as host from '#/platform/host';
import * as toasts from '#/utils/toast/toast_util';
import { UserRelationshipManager } from './user_relationship_manager';

const relations = UserRelationshipManager.instance;
const answer = (errorCode: number, data?: object, errorMsg?: string) =>
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(errorCode, errorMsg, data as never));

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});
afterEach(() => {
  relations.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

test('friends are those whom the server calls so, until it says otherwise', async () => {
  answer(0, { 7: true, 8: false });
  expect([await friendAction.isFriend(7, false), await friendAction.isFriend(8, false)]).toEqual([true, false]);
  answer(500, { 7: false });
  expect([await friendAction.isFriend(7), await friendAction.isFriend(7, false)]).toEqual([true, false]);
  await friendAction.doUnFriend(7);
  expect(relations.isFriend(7)).toBe(true);
  answer(0, {});
  expect(await friendAction.isFriend(7, false)).toBe(false);
  expect(relations.isFriend(7)).toBe(false);
});

test('a like that arrives is one, whatever its listeners do', async () => {
  const fail = () => {
    throw new Error('broken');
  };
  emiter.on('user.liked', fail);
  answer(0);
  expect(await friendAction.thumbUpUser(7)).toMatchObject({ errorCode: 0 });
  expect(await relations.checkLikedTargetUser(7)).toBe(true);
  emiter.off('user.liked', fail);
});

test.each<[number, object | undefined, 'android' | 'ios', unknown[] | undefined]>([
  [1022, undefined, 'ios', ['portrait']],
  [1023, { limit: 5 }, 'ios', ['realName', 5]],
  [1023, undefined, 'ios', ['realName', 30]],
  [1024, {}, 'ios', ['realName', 1]],
  [1025, undefined, 'android', ['vip']],
  [1025, undefined, 'ios', undefined],
  [500, undefined, 'android', undefined],
])('a like refused with %i and %j on %s', async (code, data, platform, offer) => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue(platform);
  const offered = vi.spyOn(sources, 'offerMoreLikes');
  answer(code, data);
  expect(await friendAction.thumbUpUser(7)).toMatchObject({ errorCode: code });
  expect(offered.mock.lastCall).toEqual(offer);
  expect(await relations.checkLikedTargetUser(7)).toBe(false);
});

test.each<[number, 'askToCertify' | 'askForPortrait' | undefined, string]>([
  [608, 'askToCertify', '完成真人认证才能关注哦'],
  [901, 'askForPortrait', '上传头像才可以关注哦~'],
  [500, undefined, '太忙'],
])('a follow refused with %i', async (code, prompt, text) => {
  const shown = prompt ? vi.spyOn(sources, prompt) : vi.mocked(toasts.showToastWidget);
  answer(code, undefined, '太忙');
  expect(await friendAction.doPostFollowWithUserId(7)).toBe(false);
  expect(shown).toHaveBeenCalledExactlyOnceWith(text);
});

test('lists are read with what is missing', async () => {
  answer(0, { users: [{ id: 7, new_mark: 1 }, { id: 8 }], total: 2 });
  const friends = (await friendAction.getMyRelationFriendsList(0, 0)).read((data) => FriendListResponse.fromJson(data));
  expect(friends).toMatchObject({
    total: 2,
    upperLimit: 300,
    users: [
      { id: 7, isLike: 1 },
      { id: 8, isLike: 1 },
    ],
  });
  answer(0, { user: [{ id: 7 }], new: 3 });
  const visitors = (await friendAction.getVisitorRecordList(0, 0)).read((data) =>
    VisitorRecordListResponse.fromJson(data),
  );
  expect(visitors).toMatchObject({ defaultPortrait: 1, newCount: 3 });
  expect(toasts.showToastWidget).not.toHaveBeenCalled();

  answer(-1, undefined, 'http error');
  expect(await friendAction.getVisitorRecordList(0, 0)).toMatchObject({ errorCode: -1 });
  expect(toasts.showToastWidget).not.toHaveBeenCalled();
  answer(5, undefined, '忙');
  expect(await friendAction.getMyRelationFriendsList(0, 0)).toMatchObject({ errorCode: 5 });
  expect(toasts.showToastWidget).not.toHaveBeenCalled();
});

test('a refused list of live friends tells why', async () => {
  answer(5, undefined, '忙');
  expect(await friendAction.doGetMyLiveAcquaintanceList()).toBeUndefined();
  expect(toasts.showToastWidget).toHaveBeenCalledExactlyOnceWith('忙');
});

test('a relation is told by the bits of its number', async () => {
  answer(0, { relation_map: { 7: 33 } });
  expect(await friendAction.doGetRelationLevel(7)).toMatchObject({
    level: 33,
    isCloseFriend: true,
    isFollowing: true,
    isLiked: false,
  });
  expect(await friendAction.doGetRelationWithUser(8)).toBe(0);
  answer(500);
  expect(await friendAction.doGetRelationLevel(7)).toBeUndefined();
  expect(await friendAction.doGetRelationWithUser(7)).toBeUndefined();
  expect(toasts.showToastWidget).not.toHaveBeenCalled(); // pages ask by themselves, and again and again
});
