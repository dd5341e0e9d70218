import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { relationOf } from '#/model/relation';
import { UserInfo } from '#/model/user';
import { AlbumUserInfoController } from './album_user_info_controller';

const events: string[] = [];
const follow = vi.fn<typeof groupAction.operateGroup>();

async function open(relation: number, isLike = 0) {
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(relation));
  const controller = new AlbumUserInfoController(new UserInfo({ id: 8, isLike })).begin();
  await new Promise((done) => setTimeout(done));
  return controller;
}

beforeEach(() => {
  events.length = 0;
  follow.mockReset();
  vi.spyOn(groupAction, 'operateGroup').mockImplementation(follow);
  vi.spyOn(maidianApi, 'upload').mockImplementation((event, _, info) => {
    events.push(`${event} ${info?.result ?? ''}`.trim());
  });
});

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['a stranger', 0, 0, '关注'],
  ['someone the user follows', 32, 0, '打招呼'],
  ['someone the user follows and has greeted', 32, 1, '发消息'],
  ['a friend', 64, 0, '发消息'],
  ['a close friend', 1, 0, '发消息'],
])('the photos of %s offer the next step', async (_, relation, isLike, title) => {
  expect((await open(relation, isLike)).rightItemTitle).toBe(title);
  expect(events).toEqual(relation === 32 ? [] : ['follow_button_show']);
});

test('follows only once, and offers to write after a greeting', async () => {
  const controller = await open(0);
  follow.mockResolvedValue(true);
  await controller.followUser();
  await controller.followUser();
  expect(follow).toHaveBeenCalledTimes(1);
  expect(controller.rightItemTitle).toBe('打招呼');
  emiter.emit('thumbsUpSuccess', { userId: 9 });
  expect(controller.rightItemTitle).toBe('打招呼');
  emiter.emit('thumbsUpSuccess', { userId: 8 });
  expect(controller.rightItemTitle).toBe('发消息');
});

test('follows what the user does on the profile meanwhile', async () => {
  const controller = await open(32);
  expect(controller.rightItemTitle).toBe('打招呼');
  emiter.emit('user.unfollowed', 9);
  expect(controller.rightItemTitle).toBe('打招呼');
  emiter.emit('user.unfollowed', 8);
  expect(controller.rightItemTitle).toBe('关注');
});

test('tells why a follow was refused where the portrait is missing', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, defaultPortrait: 1 });
  const controller = await open(0);
  follow.mockResolvedValue(false);
  await controller.followUser();
  expect([controller.rightItemTitle, events]).toEqual(['关注', ['follow_button_show', 'follow_button_click head']]);
});
