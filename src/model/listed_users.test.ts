import { expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { Dadavav } from './dadavav';
import { JoinLiveUser } from './join_live_user';
import {
  CompanyUser,
  FriendUserModel,
  JoinLiveRecord,
  LikedMeUser,
  PlayRoomUser,
  RoomInviteUser,
} from './listed_users';
import { UserInfo } from './user';
import { CornerUser, MatchmakerUserVipModel, UserVipModel } from './user_base';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const NOW = 1_700_000_000_000;

interface Type {
  fromJson(json: unknown): { toJson(): Json } | undefined;
}

test.each<[string, Type]>([
  ['labels last_activity_time effect_live_people', JoinLiveRecord],
  ['is_owner is_host', PlayRoomUser],
  ['like_text like_time last_login_time', LikedMeUser],
  ['labels invite_cool_deadline', RoomInviteUser],
  ['streamId end_time', JoinLiveUser],
  ['stream_id', CompanyUser],
  ['intro last_login_time new_mark', FriendUserModel],
  ['group_role apply_time last_login_time', CornerUser],
  ['is_online activity_time activity_flag expire', MatchmakerUserVipModel],
  ['expire duration num exist', UserVipModel],
])('A record writes "%s" after the keys of a user', (own, type) => {
  const json = { id: 7, uid: 7, condition_type: 5, in_room_info: {}, nice_number: 66, recommend_score: 3 };
  const shared = type.fromJson(json) instanceof UserInfo ? 87 : 31;
  expect(Object.keys(type.fromJson(json)?.toJson() ?? {}).slice(shared)).toEqual(own.split(' '));
});

test('Rows of most lists need an id, a friend or one who is called does not', () => {
  const needing: Type[] = [JoinLiveRecord, PlayRoomUser, LikedMeUser, RoomInviteUser, CornerUser];
  for (const type of needing) expect(type.fromJson({})).toBeUndefined();
  expect([CompanyUser.fromJson({}).id, FriendUserModel.fromJson({ id: -5 }).id]).toEqual([0, -5]);
});

test.each([
  [0, ''],
  [NOW, ''],
  [-HOUR, ''],
  [59 * SECOND, ''],
  [HOUR - SECOND, '59分钟前'],
  [DAY - SECOND, '23小时前'],
  [30 * DAY - HOUR, '29天前'],
  [90 * DAY, '30天前'],
])('Somebody who was here %i ms ago was last seen "%s"', (ago, text) => {
  vi.spyOn(Dadavav.instance, 'getServerTimestampInMilliseconds').mockReturnValue(NOW);
  const json = { last_login_time: NOW - ago, distance: '3km' };
  expect(FriendUserModel.fromJson(json)).toMatchObject({ lastLoginTime: text, distance: '3km' });
  expect(UserInfo.fromJson(json).lastLoginTime).toBe(text);
});

test.each([
  [2 * DAY, ''],
  [3 * DAY, '3天未活跃'],
  [7 * DAY, '7天未活跃'],
  [30 * DAY, '30天未活跃'],
  [-DAY, ''],
])('A former guest silent for %i ms is shown as "%s"', (ago, text) => {
  vi.spyOn(Date, 'now').mockReturnValue(NOW);
  expect(JoinLiveRecord.fromJson({ id: 7, last_activity_time: NOW - ago })?.lastActivityTime).toBe(text);
  expect(JoinLiveRecord.fromJson({ id: 7 })?.lastActivityTime).toBe('');
});

test('A label that is no text fails the whole user', () => {
  expect(() => RoomInviteUser.fromJson({ id: 7, labels: ['新人', null] })).toThrow('found null at labels[1]');
});
