import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { payAction } from '#/api/pay_action';
import { NobleManager } from '#/control/noble_manager';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { NoblePayment } from '#/model/vip';
import { wechat } from '#/platform/vendor/wechat';
import { arranged, NobleOffer } from './noble_offer';

test.each([
  [
    [30, 90, 360],
    [90, 360, 30],
  ],
  [
    [90, 30],
    [30, 90],
  ],
  [
    [30, 360, 30],
    [30, 360, 30],
  ],
  [[90], []],
  [[30, 90, 180, 360], []],
])('plans of %j days stand as %j', (told, shown) => {
  expect(arranged(told.map((circle) => new NoblePayment({ circle }))).map(({ circle }) => circle)).toEqual(shown);
});

test('two taps buy one rank, the longest, and the sheet closes', async () => {
  const pay_info = [30, 360, 90].map((circle) => ({ charge_id: circle, circle, price: circle, reback: 0 }));
  vi.spyOn(payAction, 'getNoblePaymentInfo')
    .mockResolvedValueOnce(new ApiResponse(-1))
    .mockResolvedValue(new ApiResponse(0, '', { pay_info }));
  const ordered = vi.spyOn(payAction, 'createNobleOrder').mockResolvedValue(new ApiResponse(0, '', { sign: 's' }));
  vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
  vi.spyOn(wechat, 'pay').mockResolvedValue(true);
  const close = vi.fn();
  const offer = new NobleOffer(8, 1, close);
  await offer.load();
  offer.buy(); // before there is anything to buy
  expect(offer.isMissing).toBe(true);
  const again = offer.load();
  expect(offer.isMissing).toBe(false);
  await again;
  offer.buy();
  offer.buy();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  expect(ordered.mock.calls).toEqual([[8, 360, 'weChat']]);
  expect([AndroidPayManager.noble, AndroidPayManager.nobleStatus]).toEqual([8, 1]);
});

const builtIn = NobleManager.nobleRes;
afterEach(() => {
  NobleManager.nobleRes = builtIn;
});

test('the server has pictures of its own, and where it has none the built-in ones stay', async () => {
  const told = { configs: [{ key: 'noble_resource', data: { noble_tag: ['a', 'b', 'c', 'd', 'e', 'f'] } }] };
  vi.spyOn(ztAction, 'doGetDynConfigByKey')
    .mockResolvedValueOnce(new ApiResponse(0, '', told))
    .mockResolvedValueOnce(new ApiResponse(0, '', { configs: [] }));
  await NobleManager.getNobleRes();
  await NobleManager.getNobleRes();
  const pictures = [32, 3, undefined].map((noble) => NobleManager.pictureOf('noble_tag', noble));
  expect(pictures).toEqual(['f', undefined, undefined]);
  expect(NobleManager.pictureOf('noble_icon', 32)).toBe('images/noble_icon_32.png');
  expect(NobleManager.pictures('privilege_icon')).toHaveLength(11);
});
