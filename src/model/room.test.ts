import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { GiftModel } from './gift';
import { EmbedPageRecommendItem, LiveRoomActivityModel, PublicScreenRankModel } from './live_room_config';
import { LiveRoomGuideConfigData } from './live_room_guide';
import { RecommendLiveRoom, RoomInfo } from './room';
import { UserInfo } from './user';
import { RoomWinChanceModel } from './win_chance';

const keys = (json: Json) => Object.keys(json).join(' ');

test('An empty answer gives a room with its defaults, a room made in code holds what it is given', () => {
  const room = RoomInfo.fromJson({});
  expect(room).toMatchObject({ owner: 0, status: 1, showId: '', audience: { num: 0 }, showUser: { portrait: '' } });
  expect(room).toMatchObject({ linkUser: {}, creator: undefined, roomTag: undefined, isHotRoom: undefined });
  expect(RoomInfo.fromJson({ status: 0 }).status).toBe(0);

  const made = new RoomInfo({ roomId: '5', liveId: '501' });
  expect(Object.entries(made.toJson()).filter(([, value]) => value !== null)).toEqual([
    ['room_id', '5'],
    ['live_id', '501'],
  ]);
});

test('The writer has its 37 keys in its own order', () => {
  expect(keys(new RoomInfo().toJson())).toBe(
    'owner room_id show_id room_name notice room_type is_official room_pic live_id host_streamId host_pic host_level ' +
      'status creator origin_room_pic audience show_user topic sing singer background follow_room audit_state ' +
      'link_money link_card back_color link_free game_type join_room_config link_user show_flag token ' +
      'hot_card_end_time room_tag is_hot_room plugin heart_beat_interval',
  );
});

test('Guests sit on the seats that are seats, and keep no credentials when they are written', () => {
  const room = RoomInfo.fromJson({
    link_user: {
      2: { id: 8, streamId: 's', session: 'secret', condition_type: 5, in_room_info: {} },
      1: { id: 0 },
      3: null,
      host: { id: 9 },
    },
  });
  expect(room.female).toBeUndefined();
  expect(room.male).toMatchObject({ id: 8, seat: 2, streamId: 's', session: 'secret', conditionType: 0 });
  const written = room.toJson().link_user as Record<string, Json>;
  expect(Object.keys(written)).toEqual(['2']);
  expect(written[2]).toMatchObject({ session: null });
  expect(keys(written[2] ?? {})).toMatch(/ high_quality income_tag activityResource streamId end_time$/);
});

const creator = { id: 4, nick: '晓月', portrait: 'p' };
test.each<[keyof RoomInfo, Json, unknown]>([
  ['showRoomName', { room_name: '夜话', creator }, '夜话'],
  ['showRoomName', { room_name: '', creator, room_type: 'LIVE' }, '晓月'],
  ['showRoomName', { creator, room_type: 'ROOMPLAY' }, '晓月的派对房'],
  ['showRoomName', { room_type: 'ROOMPLAY' }, ''],
  ['showRoomPic', { room_pic: '', creator }, 'p'],
  ['showRoomPic', {}, ''],
  ['creatorId', { owner: 3, creator }, 3],
  ['creatorId', { owner: -1, creator }, 4],
  ['creatorId', {}, 0],
  ['needCloseMorvaRoomWithApi', {}, true],
  ['needCloseMorvaRoomWithApi', { room_type: 'ROOM_COMPANY' }, false],
])('%s of the room %j is %j', (getter, json, value) => {
  expect(RoomInfo.fromJson(json)[getter]).toBe(value);
});

test('A recommendation needs its user', () => {
  expect(RecommendLiveRoom.fromJson({ user: {} }).user).toBeInstanceOf(UserInfo);
  expect(() => RecommendLiveRoom.fromJson({ owner: 1 })).toThrow('expected a value, found none at user');
});

test('Keys that only some messages have are written only then', () => {
  expect(RoomWinChanceModel.fromJson({}).toJson()).toEqual({ policy_id: null, title: null, duration: null });
  expect(RoomWinChanceModel.fromJson({ extended: {} }).toJson()).toMatchObject({ extended: { multiple: null } });
  expect(PublicScreenRankModel.fromJson({}).toJson()).toMatchObject({ rank_list: [] });
  expect(new PublicScreenRankModel({ rankList: undefined }).toJson()).not.toHaveProperty('rank_list');
});

test('The card of an activity brings its colours and its size', () => {
  const card = { bgBegin: 0xff009efe, bgEnd: 0xffdb00ff, dismissSecond: 5, width: 264.5, height: 110 };
  expect(LiveRoomActivityModel.fromJson({ width: 1 })).toMatchObject(card);
});

test('A recommended entry is shown to the end of its last second', () => {
  const item = EmbedPageRecommendItem.fromJson({ start_time: 10, end_time: 20 });
  expect([9, 10, 20, 21].map((now) => item.isShownAt(now))).toEqual([false, true, true, false]);
  expect(new EmbedPageRecommendItem().isShownAt(1_800_000_000)).toBe(false);
});

test('The guide keeps its own gifts out of the JSON, and takes any value as a text', () => {
  const guide = LiveRoomGuideConfigData.fromJson({ follow_remind_info_text: [1, null, 'a'] });
  guide.otherGifts.push(new GiftModel());
  expect(new LiveRoomGuideConfigData().otherGifts).toEqual([]);
  const written = guide.toJson();
  expect(written.follow_remind_info_text).toEqual(['1', null, 'a']);
  expect(keys(written)).toMatch(/ not_send_gift_favorable_remind_dialog_seconds invite_\w+ follow_remind_info_text$/);
});
