import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { forgetVipOffer, loadVipOffer, VipOfferTag, vipOffer } from './vip_offer';

const NOW = 1_700_000_000;
const offer = (tag_type: string, tag_value: string) => ({ activity_type: 4, tag_type, tag_value });

beforeEach(() => {
  vi.useFakeTimers({ now: NOW * 1000 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
});
afterEach(() => {
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
  forgetVipOffer();
});

test('counts down to the end by the clock, asks for the next offer once, and counts for that, too', async () => {
  const next = [offer('count_down', String(NOW + 20_000)), offer('count_down', String(NOW))];
  const ask = vi
    .spyOn(payAction, 'getVipPaymentInfo')
    .mockImplementation(async () => new ApiResponse(0, '', { vip_product: { svip: next.shift() } }));
  Object.assign(vipOffer, { tagType: 'count_down', tagValue: String(NOW + 5 * 3600 + 3 * 60 + 9) });
  const tag = new VipOfferTag().begin();
  expect(tag.label).toBe('倒计时 5:03:09');
  vi.setSystemTime((NOW + 18_000) * 1000); // the phone slept
  await vi.advanceTimersByTimeAsync(1000);
  expect(tag.label).toBe('倒计时 0:03:08');
  await vi.advanceTimersByTimeAsync(188_000);
  expect([ask.mock.calls.length, tag.label]).toEqual([1, '倒计时 0:30:11']);
  vi.setSystemTime((NOW + 20_000) * 1000);
  await vi.advanceTimersByTimeAsync(10_000);
  expect([ask.mock.calls.length, tag.label]).toEqual([2, '倒计时 0:00:00']); // it is over already: nobody asks on
  tag.end();
});

test('an offer that comes when its place is on the screen already counts down, too', async () => {
  const svip = offer('count_down', String(NOW + 60));
  vi.spyOn(payAction, 'getVipPaymentInfo').mockResolvedValue(new ApiResponse(0, '', { vip_product: { svip } }));
  const tag = new VipOfferTag().begin();
  const redrawn = vi.spyOn(tag, 'update');
  await loadVipOffer();
  await vi.advanceTimersByTimeAsync(3000);
  expect([tag.label, redrawn.mock.calls.length]).toEqual(['倒计时 0:00:57', 4]);
  tag.end();
});
