import { expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { ActivityResource, SceneResourceSet } from './activity_resource';
import { Dadavav } from './dadavav';
import { ActivityMessageBubbleNinePatchItem, ActivityTagTextItem } from './decoration';
import { MatchmakerEvaluationModel } from './evaluation';
import { Gender, parseGender } from './gender';
import { Attributes, DeltaData } from './rich_text';
import { parseRoomScene, RoomScene, ShowFlag } from './room_scene';
import { UserInfo } from './user';
import { GiftRankUser, Lover, UserBase } from './user_base';
import { HideInfo, IntimacyInfo, UserUidInfo } from './user_details';

const keys = (json: Json | undefined) => Object.keys(json ?? {}).join(' ');

test('An empty answer gives a user with every default, a constructor five others', () => {
  const read = UserInfo.fromJson({});
  expect(read).toMatchObject({
    id: 0,
    session: undefined,
    registerTime: '',
    albums: [],
    gender: Gender.unknown,
    age: 999,
    realAge: 999,
    alinestatus: -1,
    onlineStatus: -1,
    defaultPortrait: 1,
    conditionType: -1,
    vipInfo: undefined,
    msgInfo: undefined,
    localUserVer: -1,
  });
  const made = new UserInfo();
  expect(made.gender).toBeUndefined();
  expect(made.toJson()).toEqual({
    ...read.toJson(),
    register_time: null,
    birth: null,
    default_portrait: 0,
    condition_type: 0,
  });
});

test('The writer has its 97 keys in its own order', () => {
  expect(keys(new UserInfo().toJson())).toBe(
    'id session register_time nick recommend_uid description relation_tag score portrait portrait_frame advantage ' +
      'advantage_icon albums gender birth age real_age role role_level profession hometown location rc_token height ' +
      'weight education friend_locations friend_hometown friend_ages friend_heights friend_weights friend_educations ' +
      'friend_salaries car_require house_require smoke_require liquor_require friend_marriage_status ' +
      'friend_marriage_plan is_like user_stage hn_stage auth_stage visitor_time name alinestatus portrait_check ' +
      'msg_complete default_portrait vip_info hide_info face_info liveinfo in_room_info privilege_level lover ' +
      'guard_who last_weekly_gift_rank current_weekly_gift_rank is_secret feed level_info noble_info ' +
      'matchmaker_evaluation online_status distance friend_voice monthly_income marriage_status marriage_plan ' +
      'car_status house_status voice_info personality_tag token is_perfection visitor_times sell_time bid_time ' +
      'self_introduce friend_introduce user_flag is_home is_same_city audit_profile high_quality income_tag ' +
      'activityResource is_follow last_login_time_tag feed_count last_login_time condition_text condition_type ' +
      'nice_number_data msg_info recommend_score',
  );
});

test('A user survives writing and reading, but his credentials stay at home', () => {
  const json = {
    id: 7,
    nick: '小柚',
    gender: 1,
    session: 's',
    token: 't',
    rc_token: 'r',
    albums: ['a', null],
    personality_tag: [{ name: '温柔', checked: 1, more: 5 }],
    level_info: { level: 3 },
    lover: { uid: 9, level: 2 },
    guard_who: { uid: 0 },
    msg_info: '[{"insert":"hi"}]',
    activityResource: { scene: 'live', resource_set: { bubble: [{ bubble_detail: { type: 1 } }] } },
  };
  const user = UserInfo.fromJson(json);
  expect(user).toMatchObject({ session: 's', token: 't', rcToken: 'r', guardWho: undefined });
  const written = user.toJson();
  expect(written).toMatchObject({ session: null, token: null, rc_token: null, gender: 1, albums: ['a', null] });
  expect(written).toMatchObject({ personality_tag: json.personality_tag, msg_info: json.msg_info, guard_who: null });
  expect(UserInfo.fromJson(written).toJson()).toEqual(written);
});

test.each([
  [undefined, undefined],
  [{}, undefined],
  [5, undefined],
  ['', []],
  ['[]', []],
  ['[{"insert":"hi"}]', [{ insert: 'hi' }]],
  [[{ insert: 'hi', attributes: { type: 'text' } }], [{ insert: 'hi', attributes: { type: 'text' } }]],
])('"msg_info" %j gives the spans %j', (json, spans) => {
  const { msgInfo } = UserInfo.fromJson({ msg_info: json });
  if (spans) expect(msgInfo).toMatchObject(spans);
  expect(msgInfo?.length).toBe(spans?.length);
});

test.each([
  [{ msg_info: 'no json' }, /at msg_info$/],
  [{ msg_info: '{}' }, /expected a list.* at msg_info$/],
  [{ msg_info: '[5]' }, /expected a map.* at msg_info$/],
  [{ albums: [5] }, /expected a text.* at albums\[0\]$/],
  [{ vip_info: { svip: { status: '1' } } }, /expected an integer.* at vip_info\.svip\.status$/],
  [{ matchmaker_evaluation: { score: 4.5 } }, /expected a text.* at matchmaker_evaluation\.score$/],
  [{ activityResource: { scene: 1 } }, /^`1` is not one of the supported values: unknown, live at activityRes/],
])('%j fails the whole user', (json, message) => {
  expect(() => UserInfo.fromJson(json)).toThrow(message);
});

test.each([
  [undefined, Gender.unknown],
  [null, Gender.unknown],
  [2, Gender.male],
  [3, Gender.unknown],
  [-1, Gender.unknown],
  ['female', Gender.female],
])('The gender %j is %i', (value, gender) => {
  expect(parseGender(value)).toBe(gender);
});

test('An unknown gender or scene is told with those that there are', () => {
  expect(() => parseGender('Female')).toThrow(/^`Female` is not one of the supported values: unknown, female, male$/);
  expect(() => parseRoomScene('Birthday')).toThrow(
    /^`Birthday` is not one of the supported values: general, birthday$/,
  );
  expect([1, 1.9, 2, 'birthday', null].map(parseRoomScene)).toEqual([1, 1, 0, 1, 0]);
  expect(new ShowFlag({ roomScene: RoomScene.birthday }).toJson()).toEqual({ room_scene: 1, week_star: 0 });
});

test.each<[keyof UserInfo, Json, unknown]>([
  ['isHighLevelUser', { level_info: { level: 24 } }, false],
  ['isHighLevelUser', { level_info: { level: 25 } }, true],
  ['isHighLevelUser', {}, false],
  ['isAvatarInReview', { audit_profile: { audit_portrait: '' } }, false],
  ['isAvatarInReview', { audit_profile: { audit_portrait: 'u' } }, true],
  ['hasOwnPortrait', { default_portrait: 0 }, true],
  ['hasOwnPortrait', { default_portrait: 0, audit_profile: { audit_portrait: 'u' } }, false],
  ['lacksPortrait', { default_portrait: 1 }, true],
  ['lacksPortrait', { default_portrait: 1, audit_profile: { audit_portrait: 'u' } }, false],
  ['getCheckPersonalityTag', { personality_tag: [{ name: 'a', checked: 1 }, { name: 'b', checked: 1 }, {}] }, 'b'],
  ['getCheckPersonalityTag', {}, ''],
  ['getPersonalityTags', { personality_tag: [{ name: 'a' }, {}] }, ['a', '']],
  ['avatarFrameUrl', { portrait_frame: 'own' }, 'own'],
  ['avatarFrameUrl', framed({ url: 'gold' }), 'gold'],
  ['avatarFrameUrl', framed({ url: '' }), 'own'],
  ['avatarFrameUrl', framed({ type: 1, url: 'gold.svga' }), 'own'],
  ['hasEnterRoomEffect', { activityResource: { resource_set: { effect: [null] } } }, false],
  ['hasEnterRoomVehicle', { activityResource: { resource_set: { luxury: [{}] } } }, true],
])('%s of %j is %j', (getter, json, value) => {
  expect(UserInfo.fromJson(json)[getter]).toEqual(value);
});

function framed(frame: Json) {
  return { portrait_frame: 'own', activityResource: { resource_set: { frame: [frame] } } };
}

test('Whoever a message of an older app brought is not shown directly', () => {
  const usable = [-1, 0, 3, 4].map((version) => {
    const user = new UserInfo();
    user.setLocalUserVersion(version);
    return user.canUsedDirectly;
  });
  expect(usable).toEqual([true, false, false, true]);
});

test('A lover without a level or a visible name has no tag', () => {
  const tagOf = (lover: Json) => UserInfo.fromJson({ lover }).getLoverTag();
  expect(tagOf({ uid: 3, nick: '阿远' })).toBe('阿远');
  expect(tagOf({ uid: 3, nick: '  ' })).toBe('');
  expect(tagOf({ nick: '阿远' })).toBe('');
  expect(new UserInfo({ lover: new Lover({ nick: '阿远' }) }).getLoverTag()).toBe('');
  expect(UserInfo.fromJson({ guard_who: { uid: 3, nick: '阿远' } }).getGuardWhoTag()).toBe('阿远');
});

test('Compact records need an id, ranks do not; derived ones leave out room and pretty number', () => {
  expect(UserBase.fromJson({ uid: -5 })).toBeUndefined();
  expect(UserBase.fromJson({ uid: 7 })).toMatchObject({ alinestatus: 1, age: 999, gender: Gender.unknown });
  expect(keys(new UserBase().toJson())).toBe(
    'uid nick portrait portrait_frame gender age real_age role role_level location hometown height weight education ' +
      'profession friend_locations friend_ages friend_heights friend_weights friend_educations friend_salaries ' +
      'user_flag home_flag is_secret alinestatus liveinfo in_room_info vip_info hide_info face_info level_info ' +
      'noble_info number_type nice_number end_time use_status',
  );
  const rank = GiftRankUser.fromJson({ nice_number: 8, in_room_info: {} });
  expect(rank).toMatchObject({ uid: 0, diamond: 0, isAngelGuard: 0, niceNumber: undefined, inRoomInfo: undefined });
  expect(keys(rank.toJson())).toMatch(/alinestatus liveinfo vip_info .* noble_info diamond is_angel_guard$/);
  expect(Lover.fromJson({ uid: 7 })?.level).toBe(1);
});

test('The full and the compact record become each other, but for what each leaves behind', () => {
  const hiding = { noble_info: { noble: 1 }, hide_info: { hide_self: 1 } };
  const told = { ...framed({ url: 'gold' }), ...hiding, id: 7, is_home: 1, profession: '教师', vip_info: {} };
  const user = UserInfo.fromJson(told);
  const base = UserBase.fromUser(user);
  expect(base).toMatchObject({ uid: 7, portraitFrame: 'gold', homeFlag: 1, profession: '', vipInfo: undefined });
  expect(base).toMatchObject({ alinestatus: -1 });
  const again = UserInfo.fromUserBase(base);
  expect(again).toMatchObject({ id: 7, portraitFrame: 'gold', isHome: 1, canUsedDirectly: false, isHidingNoble: true });
});

test('Decorations of unknown kinds are left out, wrong ones fail', () => {
  const set = SceneResourceSet.fromJson({
    tag: [{ type: 2 }, 'x', { type: 1, text: 'A', overwrite: 9 }, {}],
    bubble: [{ type: 1 }, { bubble_detail: { type: 1, top_left_decoration: { type: 1, md5: 'm' } } }],
    medal: [{ url: '' }, { url: 'u' }],
    effect: [null, { url: 'u' }],
  });
  expect(set.tag).toHaveLength(2);
  expect(set.tag[0]).toBeInstanceOf(ActivityTagTextItem);
  expect(set.tag[0]).toMatchObject({ overwriteType: 0, bgColors: [0xfffc6e25, 0xfffea419] });
  expect(set.medal).toHaveLength(1);
  expect(set.effect).toMatchObject([undefined, { url: 'u' }]);
  const written = set.toJson();
  expect(written.bubble).toMatchObject([{ bubble_detail: { top_left_decoration: { type: 1, url: '', md5: 'm' } } }]);
  expect(SceneResourceSet.fromJson(written).toJson()).toEqual(written);
  expect(() => SceneResourceSet.fromJson({ tag: [{ type: '1' }] })).toThrow(/at tag/);
  expect(ActivityResource.fromJson({ scene: 'live', resource_set: { medal: [{ url: 'u' }] } }).isValid).toBe(false);
  expect(ActivityResource.fromJson({ scene: 'live', resource_set: { luxury: [{}] } }).isValid).toBe(true);
});

test.each<[Json, boolean]>([
  [{}, true],
  [{ nine_patch_width: 9.9 }, false],
  [{ nine_patch_height: 9 }, false],
  [{ nine_patch: '' }, false],
  [{ nine_patch_center_slice: { left: 1, top: 0, right: 1, bottom: 1 } }, false],
  [{ nine_patch_center_slice: { left: 0, top: -1, right: 1, bottom: 1 } }, false],
  [{ nine_patch_center_slice: { left: 0, right: 1, bottom: 1 } }, false],
])('A stretched bubble changed by %j is drawn: %s', (change, valid) => {
  const slice = { left: 0, top: 0, right: 1, bottom: 1 };
  const json = { nine_patch: 'p', nine_patch_width: 10, nine_patch_height: 10, nine_patch_center_slice: slice };
  expect(ActivityMessageBubbleNinePatchItem.fromJson({ ...json, ...change }).isValid).toBe(valid);
});

test('A plain span writes only its text, an attribute object all its keys', () => {
  expect(DeltaData.fromJson({ insert: 'a' }).toJson()).toEqual({ insert: 'a' });
  expect(keys(Attributes.fromJson({ type: 'text' }).toJson())).toBe(
    'type width height fontSize fontColor event jumpUri source fontWeight',
  );
  expect(Attributes.fromJson({ fontSize: 12.7 }).fontSize).toBe(12);
  expect(() => Attributes.fromJson({ width: 40.5 })).toThrow(/at width/);
});

test('Small records keep the order of their keys', () => {
  expect(keys(new HideInfo().toJson())).toMatch(/hide_guard hide_self guard_user hide_invite_pop$/);
  expect(keys(new UserUidInfo().toJson())).toBe('nice_number number_type end_time use_status');
  expect(MatchmakerEvaluationModel.fromJson({ label_list: [null, { id: 1 }] }).toJson().label_list).toEqual([
    null,
    { id: 1, title: null, num: null, type: null },
  ]);
});

test('An intimacy reward ends with the second of its expiry, by the server', () => {
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValue(5000);
  const valid = (seconds: number) => IntimacyInfo.fromJson({ reward_expire_at: seconds }).rewardValid;
  expect([0, 5000, 5001].map(valid)).toEqual([false, false, true]);
});
