import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserNobleInfo } from '#/model/user_details';
import { type WebPlace, webPlaces } from './web_places';
import type { WebRouteName } from './web_routes';

beforeEach(() => {
  jverifyPreLogin.operatorCode = '';
  const nobleInfo = new UserNobleInfo({ noble: 4 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', gender: Gender.female, nobleInfo });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[route: WebRouteName, args: unknown, title: string | undefined, address: string, query: Json]>([
  ['/personal/noble', { defalut_open_tag: 3 }, undefined, '/innerapp-2020/vip/index.html', { openTag: '3' }],
  [
    '/personal/noble',
    { click_timestamp: 9 },
    undefined,
    '/innerapp-2020/vip/index.html',
    { openTag: '4', timestamp: '9' },
  ],
  [
    '/personal/myTaskCenter',
    { remove_tab: '' },
    undefined,
    '/innerapp/master-apprentice/index.html#income',
    { removetab: null },
  ],
  [
    '/close_account_webView_page',
    { uid: 12345 },
    '解除封号',
    '/innerapp/wechat-recharge/index.html',
    { ownid: '12345' },
  ],
  ['/close_account_webView_page', undefined, '解除封号', '/innerapp/wechat-recharge/index.html', { ownid: '' }],
  ['/matchmaker_exclusive_vip_rule', 'center', '专属会员说明', '/innerapp-2021/exclusive-vip-rule/index.html#home', {}],
  ['/matchmaker_exclusive_vip_rule', {}, '奖励方案', '/innerapp-2021/exclusive-vip-rule/index.html#awardRule', {}],
  [
    '/registered_h5_application',
    {},
    '申请成为红娘',
    '/innerapp/match-maker-application/index.html#become',
    { sid: 's' },
  ],
  ['/personal/taskCenter', { from: 'a b' }, undefined, '/innerapp-2021/welfare-center/index.html', { from: 'a b' }],
  ['/corner/rank', { gid: 5 }, undefined, '/89', { uid: '7', pos: '0', gid: '5', sid: null }],
  ['/opr_protocal', undefined, '', '/resources/html/contract.html', {}],
  // A foreign site learns no session.
  [
    '/banner_activity',
    { type: 2, title: '活动', banner_activity_url: 'https://elsewhere.invalid/a' },
    '活动',
    '/a',
    { sid: null },
  ],
  [
    '/banner_activity',
    { type: 1, title: '活动', banner_activity_url: 'https://elsewhere.invalid/a' },
    undefined,
    '/a',
    { sid: null },
  ],
])('%s with %o', (route, args, title, address, query) => {
  const place = (webPlaces[route] as (args: unknown) => WebPlace)(args);
  const { pathname, hash, searchParams } = new URL(place.url);
  const found = Object.fromEntries(Object.keys(query).map((key) => [key, searchParams.get(key)]));
  expect([place.title, pathname + hash, found]).toEqual([title, address, query]);
});
