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

test('of several offers the one that was tapped last brings its gifts', async () => {
  const wish = await setting();
  wish.clickCenterTimeItem(1);
  const taps = [wish.clickTopItem(1), wish.clickTopItem(2)];
  answers.get('lover')?.(ok({ gifts: giftsOf('lover'), time_point: [300] }));
  answers.get('guard')?.(ok({ gifts: giftsOf('guard'), time_point: [600] }));
  await Promise.all(taps);
  expect(wish).toMatchObject({ topIndex: 2, centerIndex: 0, times: [300], gifts: [{ name: 'lover' }] });
});

test('an offer whose gifts don’t come leaves everything as it was', async () => {
  const wish = await setting();
  const tap = wish.clickTopItem(1);
  answers.get('guard')?.(new ApiResponse(500, '太忙了'));
  await tap;
  expect(wish).toMatchObject({ topIndex: 0, coming: undefined, gifts: [{ name: 'friend' }] });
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

test('a round that has ended before its number arrives doesn’t go on', async () => {
  const wish = await setting();
  vi.spyOn(auctionAction, 'doPostPlayGameSetInfo').mockResolvedValueOnce(ok({ record_id: 'r_2' }));
  vi.mocked(auctionAction.doGetAuctionInfo).mockResolvedValue(ok({ record_id: '0' }));
  await wish.clickSureBtn();
  await vi.waitFor(() => expect(wish.room.auction?.hasRound).toBe(false));
});

test.each([
  [1800, '30分钟'],
  [90, '1分钟'],
  [5399, '1小时'],
  [86_400, '1天'],
])('%i seconds are "%s"', (seconds, words) => expect(timeString(seconds)).toBe(words));
