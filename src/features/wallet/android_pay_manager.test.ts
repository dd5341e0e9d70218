import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { emiter } from '#/base/events';
import { WexlinkManager } from '#/features/wechat/wexlink_manager';
import { AndroidPayModel, ChargeItem } from '#/model/payment';
import * as alipay from '#/platform/vendor/alipay';
import { wechat } from '#/platform/vendor/wechat';
import * as toasts from '#/utils/toast/toast_util';
import { AndroidPayManager } from './android_pay_manager';
import { buyDiamonds } from './buy_diamonds';
import { payAdapter } from './pay_adapter';

const order = { partnerid: 'p', prepayid: 'o1', noncestr: 'n', timestamp: 5, sign: 's' };
const sent = { partnerId: 'p', prepayId: 'o1', nonceStr: 'n', timeStamp: '5', sign: 's' };
const services = () => ({
  toast: vi.spyOn(toasts, 'showToastWidget').mockReturnValue(),
  toWechat: vi.spyOn(wechat, 'pay').mockResolvedValue(true),
  toAlipay: vi.spyOn(alipay, 'payWithAlipay').mockResolvedValue({ resultStatus: '6001' }),
});
let { toast, toWechat, toAlipay } = services();
beforeEach(() => {
  ({ toast, toWechat, toAlipay } = services());
  vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
});

test('orders of memberships go to WeChat and Alipay', async () => {
  const asks = vi.spyOn(payAction, 'createVipOrder');
  asks.mockResolvedValueOnce(new ApiResponse(0, '', { pay_resp: order }));
  expect(await AndroidPayManager.vipPayment(3, 'weChat')).toBe(true);
  expect(toWechat).toHaveBeenCalledWith(expect.objectContaining(sent));
  expect(WexlinkManager.productType).toBe('vip');

  asks.mockResolvedValueOnce(new ApiResponse(0, '', { pay_resp: { data: 'signed' } }));
  await AndroidPayManager.vipPayment(3, 'aliPay', 'vip');
  expect(toAlipay).toHaveBeenCalledWith('signed');
  expect(toast).toHaveBeenCalledWith('支付失败');
});

test.each([
  ['6001', '支付失败'],
  ['8000', '支付结果确认中，请勿重复支付'],
])('a user who comes back from Alipay with %s reads %s', async (resultStatus, words) => {
  toAlipay.mockResolvedValue({ resultStatus });
  vi.spyOn(payAction, 'doCreate').mockResolvedValue(new ApiResponse(0, '', {}, { data: 'signed' }));
  await AndroidPayManager.payment(new AndroidPayModel('aliPay', 2));
  expect(toast.mock.calls).toEqual([[words]]);
});

test.each(['aliPay', 'weChat'] as const)(
  'a user who leaves %s without an answer sees the new balance, and can buy more',
  async (type) => {
    vi.useFakeTimers();
    toAlipay.mockReturnValueOnce(new Promise(() => {}));
    const ordered = vi.spyOn(payAction, 'doCreate').mockResolvedValue(new ApiResponse(0, '', {}, { data: 'signed' }));
    const buy = () => void buyDiamonds.run(new ChargeItem({ id: 2 }), type);
    buy();
    await vi.advanceTimersByTimeAsync(60_000);
    const bill = new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: 60 }]);
    vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(bill);
    emiter.emit('back_from_elsewhere');
    await vi.advanceTimersByTimeAsync(3000);
    expect(payAdapter.balance?.diamond.num).toBe(60);
    buy();
    await vi.advanceTimersByTimeAsync(0);
    expect(ordered).toHaveBeenCalledTimes(2);
    payAdapter.clear();
    vi.useRealTimers();
  },
);

test.each([
  ['refused', new ApiResponse(1911, '已下架')],
  ['without its order', new ApiResponse(0, '已下架', {})],
])('an order for a membership that is %s goes to no vendor', async (_how, answer) => {
  vi.spyOn(payAction, 'createVipOrder').mockResolvedValue(answer);
  expect(await AndroidPayManager.vipPayment(3, 'weChat')).toBe(false);
  expect(toWechat).not.toHaveBeenCalled();
  expect(toast).toHaveBeenCalledWith('已下架');
});

test('a refused rank leaves the last one as it was', async () => {
  vi.spyOn(payAction, 'createNobleOrder')
    .mockResolvedValueOnce(new ApiResponse(0, '', order))
    .mockResolvedValueOnce(new ApiResponse(1912, '没有这个爵位'));
  expect(await AndroidPayManager.noblePayment(4, 41, 'weChat')).toBe(true);
  expect(await AndroidPayManager.noblePayment(8, 81, 'weChat')).toBe(false);
  expect([AndroidPayManager.noble, toWechat.mock.calls.length]).toEqual([4, 1]);
});

test('only SVIP has offers', async () => {
  const group = { product_normal: [{ charge_id: 1 }], activity_type: 5, tag_type: 'count_down', tag_value: '60' };
  const answer = new ApiResponse(0, '', { vip_product: { vip: group, svip: group } });
  vi.spyOn(payAction, 'getVipPaymentInfo').mockResolvedValue(answer);
  const offers = await Promise.all((['vip', 'svip'] as const).map(AndroidPayManager.getVipPaymentList));
  expect(offers.map((offer) => [offer?.activityType, offer?.tagType, offer?.productNormal.length])).toEqual([
    [3, 'text', 1],
    [5, 'count_down', 1],
  ]);
});
