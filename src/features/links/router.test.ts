import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { payAction } from '#/api/pay_action';
import { TaskAction } from '#/api/task_center_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { nav, openApp } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { CompanyCall } from '#/features/calls/call';
import { MatchCacheManager } from '#/features/match/match_cache_manager';
import * as jumps from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { forgetVipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { MatchData } from '#/model/match';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import * as toasts from '#/utils/toast/toast_util';
import './paths'; // loaded with the first link otherwise
import { router } from './router';

const APP = 'quelvar://com.tesmar.morva';
const { service } = settings.web;
const REFUSAL = '暂不支持此类型的跳转，请升级到最新版本';
const page = { view: () => null };
const pages = [
  '/index',
  '/personal/wallet',
  '/social_like_me',
  '/friends_page',
  '/blind_date_bar/create',
  '/open_room',
];
const web = ['/personal/svip', '/banner_activity', '/apprentice_landing_page'];

beforeEach(() => {
  openApp(Object.fromEntries([...pages, ...web].map((name) => [name, page])), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'S' });
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});
afterEach(() => {
  router.clear();
  Dadavav.instance.currentLogonUser = undefined;
  maidianApi.linkSource = '';
});

/** What is on top once the link has done its work, and what the user was told. */
async function follow(uri: string, extraMap = {}) {
  await router.handlePushUri(uri, extraMap);
  await new Promise((done) => setTimeout(done, 5));
  return [nav.current.name, nav.current.args, vi.mocked(toasts.showToastWidget).mock.calls[0]?.[0]];
}

const STAYS = ['/index', undefined, undefined];

test.each<[string, unknown[]]>([
  [`${APP}/wallet`, ['/personal/wallet', undefined, undefined]],
  [encodeURIComponent(`${APP}/wallet?a=%20`), ['/personal/wallet', undefined, undefined]],
  [`${APP}/open_room`, ['/open_room', undefined, undefined]],
  [`${APP}/social_like_me`, ['/social_like_me', undefined, undefined]],
  [`${APP}/friends_apply?selectTabIndex=x`, ['/friends_page', undefined, undefined]],
  [
    `${APP}/blind_date_bar/create?group_id=9`,
    ['/blind_date_bar/create', { source_page: 'edit', group_id: 9 }, undefined],
  ],
  // Not known to this app, or not there.
  [`${APP}/tomorrow`, ['/index', undefined, REFUSAL]],
  [`${APP}/constructor`, ['/index', undefined, REFUSAL]],
  // Wrong or incomplete.
  [`${APP}/blind_date_bar/create`, STAYS],
  [`${APP}/apprentice_landing_page?slave_uid=1e3`, STAYS],
  [`${APP}/im_screen?target_id=`, STAYS],
  [`${APP}/wallet?a=%zz`, STAYS],
  [`${APP}`, STAYS],
  [`${APP}/blind_date_corner`, ['/index', undefined, '网络异常，请稍后重试']],
  [`${APP}/group_screen?group_id=5`, ['/index', undefined, expect.any(String)]],
  ['wallet', STAYS],
  ['javascript:alert(1)', STAYS],
  ['%', STAYS],
  ['', STAYS],
])('%s', async (uri, expected) => {
  expect(await follow(uri)).toEqual(expected);
});

test.each([
  ['a=1', 'mode=full_screen&b=2', 'a=1&view_mode=full_screen&b=2', 1],
  ['a=1', 'mode=half_screen&a=2', 'a=2&view_mode=half_screen', 0],
  ['a=1#top', '#low', 'a=1#top', 0],
  ['a=1', '#low', 'a=1#low', 0],
])('a web page at ?%s is asked for with %s', async (own, more, query, type) => {
  const uri = `${APP}/web_page?link=${encodeURIComponent(`https://site.cn/p?${own}`)}&title=柚&${more}`;
  const args = { banner_activity_url: `https://site.cn/p?${query}`, title: '柚', type, can_go_back: false };
  expect(await follow(uri.replace('&#', '#'))).toEqual(['/banner_activity', args, undefined]);
});

test.each<[answer: ApiResponse, shown: unknown[]]>([
  [new ApiResponse(0, '', { vip_product: { svip: { activity_type: 3 } } }), ['/personal/svip', undefined, undefined]],
  [new ApiResponse(0, '', { vip_product: { svip: { activity_type: 2 } } }), ['/index', undefined, '当前活动已结束']],
  [new ApiResponse(-1), ['/index', undefined, '网络异常，请稍后重试']],
])('an offer whose notice has started the app is asked for first: %o', async (answer, shown) => {
  vi.spyOn(payAction, 'getVipPaymentInfo').mockResolvedValue(answer);
  expect(await follow(`${APP}/personal/svip?activity_type=3`)).toEqual(shown);
  forgetVipOffer();
});

test('a notice leads to a chat, over a room as a sheet, but not away from a call', async () => {
  const open = vi.spyOn(jumpUtil, 'jumpToImScreenPage').mockResolvedValue(undefined);
  const tap = () => router.handlePushUri(`${APP}/im_screen?target_id=8`);
  await tap();
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(1));
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue({} as never);
  await tap();
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
  expect(open.mock.calls.map(([, how]) => how?.fromPage)).toEqual(['', 'LiveRoom']);
  const ringing = vi.spyOn(CompanyCall, 'current', 'get').mockReturnValue({} as never);
  await tap();
  await vi.waitFor(() => expect(ringing).toHaveBeenCalled());
  await new Promise((done) => setTimeout(done, 5));
  expect(open).toHaveBeenCalledTimes(2);
});

test.each([
  ['im_screen', [], false],
  ['im_screen', [8], true],
  ['match_im_screen', [], true],
])('%s with the matches %o opens a chat among strangers: %s', async (path, matches, isMatch) => {
  const open = vi.spyOn(jumpUtil, 'jumpToImScreenPage').mockResolvedValue(undefined);
  MatchCacheManager.updateMatchListCache(matches.map((uid) => new MatchData({ uid })));
  await follow(`${APP}/${path}?target_id=8`);
  await vi.waitFor(() => expect(open.mock.calls[0]?.[1]?.isMatch).toBe(isMatch));
  MatchCacheManager.updateMatchListCache([]);
});

test("the house's page over the room learns where it is, and opens nowhere else", async () => {
  const opened = vi.fn();
  emiter.on('open_web_panel', opened);
  const linkTo = (target: string) =>
    `${APP}/room/embed_page?embed_page_url=${encodeURIComponent(target)}&height=400#top`;
  const uri = linkTo(`${service}/p?a=1`);
  await follow(uri);
  expect(opened).not.toHaveBeenCalled();
  const room = new RoomController(new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE' }), 'audience');
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);
  expect(await follow(uri)).toEqual(STAYS);
  const query = 'live_id=l1&room_id=r1&room_type=LIVE&openTag&uid=7&userLevel=-1';
  const [{ url, height }] = opened.mock.calls[0] ?? [{}];
  expect([url.includes(query), url.endsWith('#top'), height]).toEqual([true, true, 400]);
  await follow(linkTo('https://site.cn/p?a=1'));
  expect(opened.mock.lastCall?.[0].url).toMatch(/^https:\/\/site\.cn\/p\?a=1&cv(=[^&]*)?#top$/);
  emiter.off('open_web_panel', opened);
});

test('each link is counted, known or not, and says where it came from', async () => {
  for (const path of ['wallet', 'tomorrow']) await follow(`${APP}/${path}?push_type=7&source_info=${path}`);
  expect(vi.mocked(maidianApi.upload).mock.calls).toEqual([
    ['push_click', 'click', { push_type: '7' }],
    ['push_click', 'click', { push_type: '7' }],
  ]);
  expect(maidianApi.linkSource).toBe('tomorrow');
});

test('secrets of a link stay out of the log', async () => {
  const lines = vi.spyOn(Logger, 'info').mockReturnValue();
  const { masked } = await import('#/base/mask');
  await follow(`${APP}/tomorrow?sid=SECRET&path=${encodeURIComponent('/pages?uid=1&sid=SECRET')}`);
  expect(masked(lines.mock.calls.join('\n'))).not.toContain('SECRET');
});

describe('who is not logged in', () => {
  test('opens nothing, and keeps what waits', async () => {
    router.setOuterUri(`${APP}/wallet`);
    Dadavav.instance.currentLogonUser = undefined;
    expect(await follow(`${APP}/wallet`)).toEqual(STAYS);
    Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'S' });
    await router.initPushLink();
    await vi.waitFor(() => expect(nav.current.name).toBe('/personal/wallet'));
  });
});

describe('a link that comes before the home page', () => {
  const open = () => vi.spyOn(router, 'handlePushUri').mockResolvedValue();
  const parked = (uri: string) => {
    openApp({ '/': page }, '/');
    router.arrive(uri);
  };

  test('waits for it, and is opened once', async () => {
    const opened = open();
    parked('a');
    expect(opened).not.toHaveBeenCalled();
    await router.initPushLink();
    await router.initPushLink();
    expect(opened.mock.calls).toEqual([['a']]);
  });

  test('lets that of the notice go first which started the app', async () => {
    const opened = open();
    vi.spyOn(TesmarPush, 'takePushLink').mockResolvedValueOnce('pushed');
    parked('a');
    await router.initPushLink();
    expect(opened.mock.calls).toEqual([['pushed']]);
  });

  test('is not lost where the phone fails to tell of notices', async () => {
    const opened = open();
    vi.spyOn(TesmarPush, 'takePushLink').mockRejectedValueOnce(new Error('no channel'));
    parked('a');
    await router.initPushLink();
    expect(opened.mock.calls).toEqual([['a']]);
  });

  test('is not opened for the next user', async () => {
    const opened = open();
    const notices = ['pushed'];
    vi.spyOn(TesmarPush, 'takePushLink').mockImplementation(async () => notices.pop());
    parked('a');
    router.clear();
    await router.initPushLink();
    expect(opened).not.toHaveBeenCalled();
  });
});

test.each([
  ['?from=male_link_card_brand_linkage&sign_day=3', 1, { from: 'male_link_card_brand_linkage', sign_day: 3 }],
  ['/all?from=male_link_card_brand_linkage', 2, { sign_day: 0 }],
  ['/all?from=sign_pop&from_page=h5', 2, { from: 'sign_pop', sign_day: 0 }],
])('/live_room/random%s has the server choose a room of level %i', async (more, level, about) => {
  const room = new RoomInfo({ roomId: 'r', liveId: 'l' });
  const match = vi.spyOn(TaskAction, 'randomMatchNormalLiveRoom').mockResolvedValue(room);
  const enter = vi.spyOn(jumps, 'jumpToRoom').mockResolvedValue(true);
  await follow(`${APP}/live_room/random${more}`);
  await vi.waitFor(() => expect(enter).toHaveBeenCalledWith(room, more.includes('h5') ? 'h5' : ''));
  expect(match).toHaveBeenCalledWith(level, about);
});

test.each([
  [Gender.male, 2, 0, '已发送上麦邀请'],
  [Gender.male, 2, 2, '当前麦上有其他用户，一会再邀请他吧'],
  [Gender.female, 1, 2, '已发送上麦邀请'],
  [Gender.female, 1, 1, '当前麦上有其他用户，一会再邀请她吧'],
])('a host invites a user of gender %i to seat %i while %i is taken', async (gender, _, taken, told) => {
  const guest = new UserInfo({ id: 8, gender });
  const send = vi.fn().mockResolvedValue({});
  const onLiveItems = [0, 1, 2].map((seat) => ({ onLiveUser: seat === taken ? {} : undefined }));
  const room = { onLiveUsersController: { onLiveItems }, invitations: { sendInviteLiveRequestCtrlMsg: send } };
  vi.spyOn(registry, 'find').mockReturnValue(room as never);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(guest);
  const roomInfo = new RoomInfo({ roomId: 'r' });
  expect(await follow(`${APP}/invite_live?uid=8&push_type=1`, { roomInfo })).toEqual(['/index', undefined, told]);
  const isSent = told.startsWith('已');
  expect([send.mock.calls.length, vi.mocked(maidianApi.upload).mock.calls.length]).toEqual(isSent ? [1, 1] : [0, 0]);
});
