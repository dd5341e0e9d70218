/*
 * Runs MembershipOffer and buyMembership against mocked server actions and a mocked WeChat. Each
 * test opens an offer through offerOf, which returns once the plans and the membership have been
 * taken in, then looks at the getters, the toasts and the orders.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { privateVipAction } from '#/api/private_vip_action';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { wechat } from '#/platform/vendor/wechat';
import * as toasts from '#/utils/toast/toast_util';
import { buyMembership, MembershipOffer } from './membership_offer';

const [HER, ME] = [1, 7];
/**
 * In seconds, as endsOn multiplies by 1000 before it formats the date.
 */
const until = new Date(2025, 0, 1).getTime() / 1000;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
  vi.spyOn(wechat, 'pay').mockResolvedValue(true);
});

async function offerOf(plans: ApiResponse, membership: Json = {}) {
  vi.spyOn(privateVipAction, 'doGetPrivateVipPayInfo').mockResolvedValue(plans);
  vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockResolvedValue(new ApiResponse(0, '', membership));
  const close = vi.fn();
  const offer = new MembershipOffer(HER, 'l1', close);
  offer.onInit();
  // The mocked answers resolve in microtasks, which run before this timer, so both loads are
  // through when the offer is handed out.
  await new Promise((soon) => setTimeout(soon));
  return { offer, close };
}

const plan = (charge_id: number, price: number) => ({ charge_id, price });

test('the first plan is chosen at first, and one that comes twice takes its place once', async () => {
  // Plan 3 comes at the start and at the end: it keeps the first place but takes the later price,
  // 33.
  const list = [plan(3, 30), plan(1, 10), plan(3, 33)];
  const { offer } = await offerOf(new ApiResponse(0, '', { list }), { exist: true, expire: until });
  expect(offer.plans.map(({ chargeId, price }) => [chargeId, price])).toEqual([
    [3, 33],
    [1, 10],
  ]);
  expect([offer.chosen?.chargeId, offer.isMember, offer.endsOn]).toEqual([3, true, '2025年01月01日']);
});

// An answer without a list means none are sold, an error code means missing, and an empty list is
// neither and shows no toast.
test.each([
  ['sells none', new ApiResponse(0, '', {}), true, false, '当前红娘暂无专属会员资格'],
  ['is refused', new ApiResponse(1902, '请稍后再试'), false, true, '请稍后再试'],
  ['has no plan just now', new ApiResponse(0, '', { list: [] }), false, false, undefined],
])('whoever %s', async (_who, answer, sellsNone, isMissing, words) => {
  const order = vi.spyOn(privateVipAction, 'doCreatePrivateVipOrder');
  const { offer } = await offerOf(answer, { exist: false, expire: until });
  // Without a chosen plan this returns before any order is made.
  offer.buy();
  expect([offer.sellsNone, offer.isMissing, offer.plans.length, offer.endsOn]).toEqual([sellsNone, isMissing, 0, '']);
  expect(order).not.toHaveBeenCalled();
  expect(vi.mocked(toasts.showToastWidget).mock.calls.map(([text]) => text)).toEqual(words ? [words] : []);
  // Not awaited: load clears the flag before its first await, so the error view goes away at once.
  void offer.load();
  expect(offer.isMissing).toBe(false);
});

test('two taps make one order, and a refused one leaves the sheet open', async () => {
  const { offer, close } = await offerOf(new ApiResponse(0, '', { list: [plan(3, 30), plan(1, 10)] }));
  const orders = vi.spyOn(privateVipAction, 'doCreatePrivateVipOrder');
  // Plan 1 instead of the preselected 3, so the orders below prove that the choice is used.
  offer.choose(offer.plans[1] ?? expect.fail());
  orders.mockResolvedValueOnce(new ApiResponse(1901, '套餐已下架'));
  offer.buy();
  // The next purchase has to wait for the end of this one, or it would count as a second tap.
  await vi.waitFor(() => expect(buyMembership.isUnderWay()).toBe(false));
  expect(toasts.showToastWidget).toHaveBeenCalledWith('套餐已下架');
  expect(close).not.toHaveBeenCalled();

  orders.mockResolvedValue(new ApiResponse(0, '', { sign: 's' }));
  offer.buy();
  // Comes while the first is under way and is dropped. The two expected calls are the refused
  // order and this pair's single one.
  offer.buy();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  expect(orders.mock.calls).toEqual([
    [HER, 'weixin', 1, 'l1'],
    [HER, 'weixin', 1, 'l1'],
  ]);
});
