import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import type { Json } from '#/base/record';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import * as toasts from '#/utils/toast/toast_util';
import { AuctionContentSetController, timeString } from './wish_setting';

const lots = ['friend', 'guard', 'lover'].map((lot) => ({ lot, name: lot }));
const giftsOf = (lot: string) => [{ id: lot.length, name: lot }];
const ok = (data: Json) => new ApiResponse(0, '', data);

const answers = new Map<string, (answer: ApiResponse) => void>();
const toast = vi.fn();

beforeEach(() => {
  testServices();
  toast.mockReset();
  answers.clear();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast);
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockResolvedValue(ok({}));
  vi.spyOn(auctionAction, 'doPostPlayConfigSetInfo').mockResolvedValue(
    ok({ lots, time_point: [60, 120], gifts: giftsOf('friend') }),
  );
  vi.spyOn(auctionAction, 'doPostPlayConfigSwitchGift').mockImplementation(
    (lot) => new Promise((done) => void answers.set(lot, done)),
  );
});
afterEach(() => RoomAgent.leaveAllRoom());

async function setting() {
  const wish = new AuctionContentSetController(await enteredRoom({ roomType: 'ROOMPLAY', owner: 1 })).begin();
  await vi.waitFor(() => expect(wish.phase).toBe('loaded'));
  return wish;
}

test('another offer brings its own gifts and durations', async () => {
  const wish = await setting();
  wish.clickCenterTimeItem(1);
  const tap = wish.clickTopItem(1);
  answers.get('guard')?.(ok({ gifts: giftsOf('guard'), time_point: [600] }));
  await tap;
  expect(wish).toMatchObject({ topIndex: 1, centerIndex: 0, times: [600], gifts: [{ name: 'guard' }] });
});

test('an offer whose gifts don’t come leaves everything as it was', async () => {
  const wish = await setting();
  const tap = wish.clickTopItem(1);
  answers.get('guard')?.(new ApiResponse(500, '太忙了'));
  await tap;
  expect(wish).toMatchObject({ topIndex: 0, gifts: [{ name: 'friend' }] });
  expect(toast.mock.calls).toEqual([['太忙了']]);
});

test('a wish is on offer only when the server has given it a number', async () => {
  const wish = await setting();
  const set = vi.spyOn(auctionAction, 'doPostPlayGameSetInfo').mockResolvedValueOnce(ok({ state: 1 }));
  expect(await wish.clickSureBtn()).toBe(false);
  set.mockResolvedValueOnce(ok({ record_id: 'r_2' }));
  expect(await wish.clickSureBtn()).toBe(true);
  expect(wish.room.auction?.auctionModel.recordId).toBe('r_2');
  expect(toast.mock.calls.flat()).toEqual(['获取竞拍id为空', '设置成功!']);
});

test.each([
  [1800, '30分钟'],
  [90, '1分钟'],
  [5399, '1小时'],
  [86_400, '1天'],
])('%i seconds are "%s"', (seconds, words) => expect(timeString(seconds)).toBe(words));
