import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Dadavav } from '#/model/dadavav';
import { relationOf } from '#/model/relation';
import { UserInfo } from '#/model/user';
import { AlbumUserInfoController } from './album_user_info_controller';

const events: string[] = [];
const follow = vi.fn<typeof friendAction.doPostFollowWithUserId>();

async function open(relation: number, isLike = 0) {
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(relation));
  const controller = new AlbumUserInfoController(new UserInfo({ id: 8, isLike })).begin();
  await Promise.resolve();
  await Promise.resolve();
  return controller;
}

beforeEach(() => {
  events.length = 0;
  follow.mockReset();
  vi.spyOn(friendAction, 'doPostFollowWithUserId').mockImplementation(follow);
  vi.spyOn(maidianApi, 'upload').mockImplementation((event, _, info) => {
    events.push(`${event} ${info?.result ?? ''}`.trim());
  });
});

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['nobody to him', 0, 0, '关注'],
  ['a follower', 32, 0, '打招呼'],
  ['a follower who greeted him', 32, 1, '发消息'],
  ['a friend', 64, 0, '发消息'],
  ['a close friend', 1, 0, '发消息'],
])('%s is offered the next step', async (_, relation, isLike, title) => {
  expect((await open(relation, isLike)).rightItemTitle).toBe(title);
  expect(events).toEqual(relation === 32 ? [] : ['follow_button_show']);
});

test('follows once, and takes the user in as a greeting left him', async () => {
  const controller = await open(0);
  follow.mockResolvedValue(true);
  await controller.followUser();
  await controller.followUser();
  expect(follow).toHaveBeenCalledTimes(1);
  expect(controller.rightItemTitle).toBe('打招呼');
  controller.updateUserInfo(new UserInfo({ id: 9, isLike: 1 }));
  expect(controller.rightItemTitle).toBe('打招呼');
  controller.updateUserInfo(new UserInfo({ id: 8, isLike: 1 }));
  expect(controller.rightItemTitle).toBe('发消息');
});

test('tells why a follow was refused where the portrait is missing', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, defaultPortrait: 1 });
  const controller = await open(0);
  follow.mockResolvedValue(false);
  await controller.followUser();
  expect([controller.rightItemTitle, events]).toEqual(['关注', ['follow_button_show', 'follow_button_click head']]);
});
