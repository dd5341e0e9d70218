import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { type AppEvents, emiter } from '#/base/events';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { type WechatAnswer, wechat } from '#/platform/vendor/wechat';
import { dateTimeText } from '#/utils/time_util';
import * as toasts from '#/utils/toast/toast_util';
import './after_wechat'; // loaded with the first answer otherwise
import { type ProductType, type SharePurpose, WexlinkManager } from './wexlink_manager';

const EVENTS = [
  'wechat_share_returned',
  'share_for_red_envelope_result',
  'refresh_gift_wall',
  'morva_pay_callback',
  'pay_noble_success',
  'live_card_pay_callback',
  'refresh_private_data',
  'update_guanjian',
] satisfies (keyof AppEvents)[];

const app = Dadavav.instance;
let tell: (told: WechatAnswer) => unknown;
const answer = async (told: WechatAnswer) => void (await tell(told));
let seen: unknown[];
const listeners = EVENTS.map((name) => [name, () => void seen.push(name)] as const);

beforeEach(() => {
  seen = [];
  for (const [name, listener] of listeners) emiter.on(name, listener);
  vi.spyOn(wechat, 'onAnswer').mockImplementation((listener) => {
    tell = listener;
    return () => {};
  });
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => void seen.push(words));
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  WexlinkManager.registerWexlink();
});
afterEach(() => {
  for (const [name, listener] of listeners) emiter.off(name, listener);
  app.currentLogonUser = undefined;
});

test.each<
  [string, SharePurpose | undefined, scene: 0 | 1, errCode: number, ApiResponse, requests: unknown[], told: unknown[]]
>([
  ['for the daily reward', 'dailyReward', 0, 0, new ApiResponse(0, '获得5钻石'), [['wechat_friend']], ['获得5钻石']],
  ['which the server refuses', 'dailyReward', 1, 0, new ApiResponse(5, '已领取'), [['wechat_friend_circle']], []],
  ['for nothing', undefined, 0, 0, new ApiResponse(0), [], []],
  [
    'for a red envelope',
    'redEnvelope',
    0,
    0,
    new ApiResponse(0, '', {}),
    [['wechat_friend', 1]],
    ['share_for_red_envelope_result'],
  ],
  [
    'for a red envelope that is refused',
    'redEnvelope',
    0,
    0,
    new ApiResponse(5, '已领取'),
    [['wechat_friend', 1]],
    ['已领取'],
  ],
  ['that was cancelled', 'dailyReward', 0, -2, new ApiResponse(0, '获得5钻石'), [], []],
])('a share %s', async (_, purpose, scene, errCode, reply, requests, told) => {
  const report = vi.spyOn(activityAction, 'doDailyShare').mockResolvedValue(reply as never);
  WexlinkManager.share = purpose && { purpose, scene };
  await answer({ kind: 'share', type: 0, errCode, errStr: '' });
  await new Promise((done) => setTimeout(done));
  expect([report.mock.calls, seen]).toEqual([requests, ['wechat_share_returned', ...told]]);
  expect(WexlinkManager.share).toBeUndefined();
});

test.each<[ProductType, errCode: number, told: string[]]>([
  ['diamond', 0, ['支付成功', 'morva_pay_callback']],
  ['noble', 0, ['pay_noble_success', '支付成功']],
  ['firstPay', 0, ['refresh_gift_wall', 'morva_pay_callback']],
  ['liveCard', 0, ['live_card_pay_callback']],
  ['privateVip', 0, ['refresh_private_data']],
  ['vip', 0, []], // the server reports it
  ['diamond', -2, ['支付失败']],
])('%s paid with %i', async (product, errCode, told) => {
  WexlinkManager.productType = product;
  await answer({ kind: 'pay', errCode, errStr: '' });
  expect([seen, WexlinkManager.productType]).toEqual([told, 'none']);
});

test.each([
  ['man', 2, Gender.male, ['update_guanjian']],
  ['man', 4, Gender.male, []],
  ['woman', 2, Gender.female, []],
])('a %s of %i days gets other pendants after a payment: %#', async (_, days, gender, told) => {
  vi.useFakeTimers();
  vi.spyOn(duvArurConfig, 'getConfig').mockResolvedValue(true);
  app.currentLogonUser = new UserInfo({ id: 7, gender, registerTime: dateTimeText(Date.now() - days * 86_400_000) });
  await answer({ kind: 'pay', errCode: 0, errStr: '' });
  expect(seen).toEqual([]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(seen).toEqual(told);
});
