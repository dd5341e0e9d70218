/*
 * Checks how entries from the server become fields of the configuration, and when a value is kept,
 * asked for again or forgotten. The request function is replaced by a mock, so a test first sets
 * the answer, then calls a load or a query, then looks at the fields and at the requests sent.
 * Most tests use a configuration object of their own. The last one works on the shared instance,
 * because the code that decides about invitations reads that one, and so it has to restore what it
 * changed.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import type { ConfigEntry } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { fromPageManager } from '#/utils/from_page_manager';
import { CONFIG_LOADED, DorvZTConfigManager } from './remote_config';
import { TestABManager } from './test_ab_manager';

let config: DorvZTConfigManager;
let post: MockInstance<typeof Fetcher.apiZt.doPost>;

const login = (user: Partial<UserInfo>) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, ...user });
};
/**
 * The answer stands for every later request until another is set, including requests that a load
 * sends on its own.
 */
const answer = (...configs: unknown[]) => post.mockResolvedValue(new ApiResponse(0, '', { configs }));
/**
 * Gives a pair for each request: the keys asked for and the activity, which is undefined where the
 * request names none.
 */
const requests = () =>
  post.mock.calls.map(([, options]) => [options?.data?.keys, options?.queryParameters?.activity_type]);

// A new object holds no remembered prices or activities, so the counts of requests don't depend on
// earlier tests. The user has to be set again because the login is shared.
beforeEach(() => {
  config = new DorvZTConfigManager();
  post = vi.spyOn(Fetcher.apiZt, 'doPost');
  answer();
  login({});
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * The functions look up the configuration when they are called, so they use the object made for
 * the running test, though the table is built only once.
 */
const loads = {
  logon: () => config.loadDynConfigBeforeLogon(),
  index: () => config.loadDynConfigBeforeIndex(),
  after: () => config.loadDynConfigAfterIndex(),
};

// Each row names the load, the key, the rest of the entry and the fields expected afterwards. Some
// rows show how the content is filtered: of "a=1", a blank text and "b=2 ", only the blank one is
// dropped, and the space after "b=2" stays. The country codes come with a list but no "onoff", so
// the list stays empty. For the message limits, a single told field, the unlock way 8, replaces
// its default while its neighbours keep theirs.
test.each<[keyof typeof loads, key: string, entry: Partial<ConfigEntry>, expected: object]>([
  // Only the number 1 is on, but four keys are on when they don't say.
  ['after', 'say_hi_ab', { onoff: 1 }, { sayHiABTest: true }],
  ['after', 'withdraw_enable', { onoff: 2 }, { withdrawEnable: false }],
  ['after', 'withdraw_enable', {}, { withdrawEnable: false }],
  ['logon', 'one_click_status', {}, { oneClickStatus: true }],
  ['logon', 'one_click_status', { onoff: 0 }, { oneClickStatus: false }],
  ['index', 'open_private_room_list', { onoff: null }, { isShowPrivateRoomList: true }],
  ['index', 'show_mini_program_share', {}, { isShowShareMiniProgram: true }],
  ['after', 'auto_invite', { invite_time: 9 }, { isOpenAutoInvite: true, autoInviteTime: 9 }],

  // What an entry leaves out has its default, whatever was there before.
  ['index', 'link_card_limit', { renew_cost: 5 }, { renewCost: 5, rewardAmount: '2元现金奖励' }],
  ['after', 'live_room_mute_hint', { onoff: 1 }, { muteHintOnOff: true, muteHintTime: 240, hostText: '' }],
  ['after', 'company_room_cost_per_minute', {}, { companyRoomCostPerMinute: 50, convertRequestShowInterval: 60 }],
  ['after', 'recent_visitor_list', { onoff: 3 }, { recentVisitorStrategy: 3 }],

  // Entries of their own kind.
  ['logon', 'zego_init_config', { data: ['a=1', '  ', 'b=2 '] }, { zegoInitConfig: ['a=1', 'b=2 '] }],
  ['logon', 'country_code_set', { country_code_list: [{}] }, { countryCodeOpen: false, countryCodeList: [] }],
  ['logon', 'force_update_halvinost', { update_type: 2 }, { versionUpdateTypeOnAppStart: 2 }],
  ['index', 'reward_center_ enable', { onoff: 1, url: '/r' }, { rewardCenterEnable: true, rewardCenterUrl: '/r' }],
  ['after', 'match_info_card_text', { text: ['你好'] }, { matchContent: new Map([['你好', []]]) }],
  ['after', 'new_im_limit', { onoff: 1 }, { maleTotalMsgLimit: undefined }],
  [
    'after',
    'new_im_limit',
    { onoff: 1, data: { male_total_msg_limit: { unlock_way: 8 } } },
    {
      maleTotalMsgLimit: { conPrimaryLimit: 3, conSecondaryLimit: -1, itemPerConLimit: 20, unlockWay: 8 },
      femaleTotalMsgLimit: { conPrimaryLimit: 3, conSecondaryLimit: 10, itemPerConLimit: 15, unlockWay: 6 },
      maleLikeMsgLimit: { likeLimitVip: 20 },
      femaleImgMsgLimit: { userLevelLimit: 5, unlockWay: 16 },
      maleVoiceMsgLimit: { userLevelLimit: 0, unlockWay: 4 },
    },
  ],
  [
    'after',
    'new_im_limit',
    { onoff: 0 },
    {
      femaleImgMsgLimit: { userLevelLimit: 5, unlockWay: 4 },
      maleVoiceMsgLimit: { userLevelLimit: 5, unlockWay: 4 },
    },
  ],
  [
    'after',
    'live_room_tools_key',
    { onoff: 1, LIVE: { tool: [], activity: [{ title: '转盘' }] }, PRIVATE: { tool: [{ pos: '1' }] } },
    {
      liveRoomZtConfigToolsInfo: {
        onoff: 1,
        roomToolInfoMap: { LIVE: { activity: [{ title: '转盘', pos: 0, role: 'all', jumpType: 0 }] } },
      },
    },
  ],
])('%s: %s %j', async (load, key, entry, expected) => {
  answer({ key, ...entry });
  await loads[load]();
  // Only the fields a row names are compared, also within nested objects, but a list must have the
  // expected length.
  expect(config).toMatchObject(expected);
});

// The entry for the mute hint has a text where a number belongs, so its "onoff" of 1 isn't applied
// either. It is the one entry that is logged; the text, the null and the unknown key pass
// silently. "toString" is a name that plain objects inherit, so a lookup that ignored this would
// find something under it. Of the two refresh times, 60 and 90, the second remains.
test('a wrong entry costs only itself, a missing one or a failed answer nothing, the later of two holds', async () => {
  const logged = vi.spyOn(Logger, 'error');
  answer(
    { key: 'say_hi_ab', onoff: 1 },
    { key: 'live_room_mute_hint', onoff: 1, time: '240' },
    'nonsense',
    { key: 'toString', onoff: 1 },
    { key: 'room_list_auto_refresh', time: 60 },
    { key: 'room_list_auto_refresh', time: 90 },
    null,
    { key: 'say_hi_ab', onoff: 0 },
  );
  await loads.after();
  const told = { sayHiABTest: true, muteHintOnOff: false, autoRefreshTime: 90 };
  expect(config).toMatchObject(told);
  expect(logged.mock.calls).toEqual([[expect.stringContaining('live_room_mute_hint')]]);

  // Answers that succeed but bring no usable list must leave the fields as they were, not set them
  // back to defaults.
  for (const data of [undefined, {}, { configs: [] }, { configs: 'none' }]) {
    post.mockResolvedValue(new ApiResponse(0, '', data));
    await loads.after();
  }
  // The failed answer carries an entry, so the error code has to be looked at before the content.
  post.mockResolvedValue(new ApiResponse(-1, '', { configs: [{ key: 'say_hi_ab' }] }));
  expect([await loads.after(), await loads.index()]).toEqual([false, false]);
  expect(config).toMatchObject(told);
});

// The first load holds an entry that a logout keeps. The second answer serves both later loads,
// and each takes the keys it knows from it.
test('a logout leaves what holds for everybody, and takes what was told of the user', async () => {
  answer({ key: 'login_is_huawei_ab', onoff: 1 });
  await loads.logon();
  answer(
    { key: 'upload_sence', white_list: ['/index'] },
    { key: 'first_charge_key', onoff: 0 },
    { key: 'ban_lottery_dynamic', onoff: 1 },
  );
  await loads.index();
  await loads.after();
  // Set by hand, as no entry of this test brings it; the reset has to cover it too.
  config.isNewUserCanGetGift = true;
  expect(config).toMatchObject({ uploadSceneWhiteList: ['/index'], canBuyLiveCard: false });

  config.reset();
  expect(config).toMatchObject({ loginIsHuaweiAb: true, uploadSceneWhiteList: [], canBuyLiveCard: true });
  expect(config.isNewUserCanGetGift).toBe(false);
  // The new answer names no ban, so a result of true could only be a ban remembered from before
  // the reset.
  answer();
  expect(await config.queryActivityBannedStatus(1)).toBe(false);
});

// The same entries are loaded twice into one object, and only the gender of the user differs. The
// second load must therefore replace the level found for the woman by the empty list for men, and
// turn on the first-charge test, which stayed off for her although its entry was on.
test('levels of intimacy are those of the user’s gender, first charges are for men', async () => {
  const data = { female_intimacy_level: [{ level: 1 }], male_intimacy_level: [] };
  const entries = [
    { key: 'intimacy_level', onoff: 1, data },
    { key: 'first_male_first_charge_key', onoff: 1 },
  ];
  answer(...entries);
  login({ gender: Gender.female });
  await loads.after();
  expect(config).toMatchObject({ intimacyLevelList: [{ level: 1 }], maleFirstChargeTest: false });
  login({ gender: Gender.male });
  await loads.after();
  expect(config).toMatchObject({ intimacyLevelList: [], maleFirstChargeTest: true });
});

// A failed request gives undefined, so callers can tell unknown prices from the usual ones. It
// must not be remembered as a result: the query right after it already gives the default cost of
// 20.
test('private rooms have the usual prices where the server names none, and no known ones before it has answered', async () => {
  post.mockResolvedValue(new ApiResponse(-1));
  expect(await config.queryPrivateRoomJoinLiveConfig()).toBeUndefined();
  for (const told of [[], [{ key: 'private_room_join_live_config' }]]) {
    answer(...told);
    expect(await config.queryPrivateRoomJoinLiveConfig()).toMatchObject({ privateRoomJoinLiveCost: 20 });
  }
});

test('prices of private rooms are asked for every five minutes, an activity once', async () => {
  // Only the date is replaced, so real timers and promises go on working while the test moves the
  // clock.
  vi.useFakeTimers({ toFake: ['Date'], now: 1_800_000_000_000 });
  answer({ key: 'private_room_join_live_config', data: { private_room_join_live_cost: 5 } });
  const asked = [];
  // The steps add up: the queries come at 0, at 300,000 and at 300,001 milliseconds. At exactly
  // five minutes the first prices still hold, and one millisecond later a second request is sent,
  // hence the counts 1, 1 and 2.
  for (const later of [0, 300_000, 1]) {
    vi.advanceTimersByTime(later);
    expect(await config.queryPrivateRoomJoinLiveConfig()).toMatchObject({ privateRoomJoinLiveCost: 5 });
    asked.push(requests().length);
  }
  expect(asked).toEqual([1, 1, 2]);

  post.mockClear();
  // An answer without the entry gives false but isn't remembered, so the next query asks again and
  // learns of the ban. That result is kept: the third query gives true without a request, although
  // the server would now say 0. Reloading asks in any case. Four queries thus send three requests.
  answer();
  expect(await config.queryActivityBannedStatus(3)).toBe(false);
  answer({ key: 'ban_lottery_dynamic', onoff: 1 });
  expect(await config.queryActivityBannedStatus(3)).toBe(true);
  answer({ key: 'ban_lottery_dynamic', onoff: 0 });
  expect(await config.queryActivityBannedStatus(3)).toBe(true);
  expect(await config.queryActivityBannedStatus(3, { reload: true })).toBe(false);
  expect(requests()).toEqual(Array(3).fill([['ban_lottery_dynamic'], 3]));
});

test('the configuration holds at once, also while the question about the wheel is still open', async () => {
  const told = new ApiResponse(0, '', { configs: [{ key: 'say_hi_ab', onoff: 1 }] });
  // The first request gets the configuration, and all later ones get a promise that never settles.
  // If the load waited for the question about the wheel, this test would hang.
  post.mockReturnValue(new Promise(() => {})).mockResolvedValueOnce(told);
  // Reads the field at the moment of the event, so it proves that the values are in place before
  // listeners are told.
  const heard = vi.fn(() => config.sayHiABTest);
  emiter.on(CONFIG_LOADED, heard);
  expect(await loads.after()).toBe(true);
  // The emitter is shared, so the listener would otherwise also hear the loads of later tests.
  emiter.off(CONFIG_LOADED, heard);
  expect(heard).toHaveReturnedWith(true);
  expect(requests().map(([, activity]) => activity)).toEqual([undefined, 1]);
});

// The result tells whether an entry came, not what it says: the empty answer gives false and
// leaves the field alone, while an entry with 0 gives true and turns the field off.
test('the invitation of friends follows the first entry, whichever it is', async () => {
  config.mineShowInviteFriend = true;
  expect(await config.queryMineShowInviteFriendItem()).toBe(false);
  expect(config.mineShowInviteFriend).toBe(true);
  answer({ key: 'other', onoff: 0 });
  expect(await config.queryMineShowInviteFriendItem()).toBe(true);
  expect(config.mineShowInviteFriend).toBe(false);
});

// "/live_room" is in neither list, which keeps back pop-ups but not invitations to the mic. An
// empty name, with no page known, keeps back nothing although it isn't in the white list.
test.each([
  // the page on top, and what is kept from the user: pop-ups, those from "active", invitations to the mic
  ['/index', [false, false, false]],
  ['/live_room', [true, false, false]],
  ['/company_room', [true, false, true]],
  ['', [false, false, false]],
])('Invitations over "%s"', (page, disabled) => {
  vi.spyOn(fromPageManager, 'firstPageRouteName', 'get').mockReturnValue(page);
  const { instance } = DorvZTConfigManager;
  instance.uploadSceneWhiteList = ['/index'];
  instance.uploadSceneBlackList = ['/company_room'];
  const { disabledInvitePopInLiveRoom: pops, disabledInviteJoinInLiveRoom: joins } = TestABManager;
  expect([pops('push'), pops('active'), joins()]).toEqual(disabled);
  // With this switch on, pop-ups from "active" are kept back too, whatever the page, even over the
  // white-listed "/index".
  instance.loginIsHuaweiAb = true;
  expect(pops('active')).toBe(true);
  // The reset keeps what was loaded before the login, so this field has to be put back by hand.
  instance.loginIsHuaweiAb = false;
  instance.reset();
});
