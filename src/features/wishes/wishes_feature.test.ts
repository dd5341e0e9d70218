import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import type { Json } from '#/base/record';
import { testRoom } from '#/features/room/test_room';
import { WishListModel } from '#/model/wish_list';
import { WishChange } from './wishes_feature';

test('news of wishes that come while the list loads stand', async () => {
  let answer = (_: ApiResponse<Json>) => {};
  vi.spyOn(giftAction, 'doGetWistList').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  vi.useFakeTimers();
  const { wishes, effects } = testRoom({ roomId: 'r1' });
  const achieved = vi.spyOn(effects, 'onAchieved');
  const tell = (change: WishChange, giftId: number, currentNum = 0) =>
    wishes.onWishListStatusChanged(change, new WishListModel({ giftId, currentNum }));
  wishes.onEntered();
  await vi.advanceTimersByTimeAsync(1000);
  tell(WishChange.changed, 4, 3);
  tell(WishChange.deleted, 5);
  const list = [4, 5, 9, 12].map((gift_id) => ({ gift_id, current_num: 1 }));
  answer(new ApiResponse(0, '', { wish_list: list } as Json));
  await vi.advanceTimersByTimeAsync(0);
  tell(WishChange.deleted, 9);
  tell(7 as WishChange, 12, 5);
  expect([...wishes.all.values()].map(({ giftId, currentNum }) => [giftId, currentNum])).toEqual([
    [4, 3],
    [12, 1],
  ]);
  expect(achieved).not.toHaveBeenCalled();
  for (const gift of [4, 9]) tell(WishChange.fulfilled, gift, 9);
  expect(achieved).toHaveBeenCalledOnce();
});

test('one lost answer doesn’t hide the wishes for a whole visit', async () => {
  vi.useFakeTimers();
  vi.spyOn(giftAction, 'doGetWistList')
    .mockResolvedValueOnce(new ApiResponse(-1))
    .mockResolvedValue(new ApiResponse(0, '', { wish_list: [{ gift_id: 4 }] } as Json));
  const { wishes } = testRoom({ roomId: 'r1' });
  wishes.onEntered();
  await vi.advanceTimersByTimeAsync(5000);
  expect([...wishes.all.keys()]).toEqual([4]);
});
