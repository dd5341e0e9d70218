import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { WishListModel } from '#/model/wish_list';
import { placeText } from './charm_tags';
import { Wishes } from './wish_list';

let wishes: Wishes | undefined;
afterEach(() => wishes?.end());

test('places beyond the list are written as such', () => {
  expect([0, 1, 99, 100].map(placeText)).toEqual(['99+', '1', '99', '99+']);
});

test('news of a wish that comes before the list stands', async () => {
  let answer = (_: ApiResponse<Json>) => {};
  vi.spyOn(giftAction, 'doGetWistList').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  vi.useFakeTimers();
  wishes = new Wishes(1).begin();
  const tell = (changed_type: number, giftId: number, currentNum = 0) =>
    emiter.emit('wish-list-status-changed', {
      changed_type,
      wish_list_model: new WishListModel({ giftId, currentNum }),
    });
  tell(2, 4, 3);
  await vi.advanceTimersByTimeAsync(1000);
  const list = [4, 9, 12].map((gift_id) => ({ gift_id, current_num: 1 }));
  answer(new ApiResponse(0, '', { wish_list: list } as Json));
  await vi.advanceTimersByTimeAsync(0);
  tell(1, 9);
  tell(7, 12, 5);
  expect([...(wishes?.all.values() ?? [])].map(({ giftId, currentNum }) => [giftId, currentNum])).toEqual([
    [4, 3],
    [12, 1],
  ]);
});
