import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { emiter } from '#/base/events';
import { connectivity } from '#/platform/device/connectivity';
import { AttentionPageController } from './attention_state';

const moments = (...ids: number[]) => {
  const data = ids.map((id) => ({ feed_category: 0, feed_info: { feed_id: id, feed_id_s: String(id), user: { id } } }));
  return new ApiResponse(0, '', data, { data, has_more: 0, offset: 0 }) as never;
};
const settle = () => vi.advanceTimersByTimeAsync(20);
let page: AttentionPageController;
const shown = () => page.rows.map(({ id }) => Number(id));
const followed = () => vi.spyOn(dynamicAction, 'doGetAcquaintanceTimeline');

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {});
  vi.spyOn(friendAction, 'doGetMyLiveAcquaintanceList').mockResolvedValue([]);
  vi.spyOn(friendAction, 'isFollowedOthers').mockResolvedValue(true);
  vi.spyOn(dynamicAction, 'doGetAcquaintanceIntroduceDynamicData').mockResolvedValue(moments(2, 8, 9));
});
afterEach(() => page.end());

test.each([
  [[], [2, 8, 9]],
  [
    [1, 2],
    [1, 2, 8, 9],
  ],
  [
    [1, 2, 3, 4, 5],
    [1, 2, 3, 4, 5],
  ],
])('with the moments %j of those whom he follows he sees %j', async (own, all) => {
  followed().mockResolvedValue(moments(...own));
  page = new AttentionPageController().begin();
  await settle();
  expect(shown()).toEqual(all);
});

test('a pull after he has followed somebody brings her moments, and recommends others; deleted ones go', async () => {
  followed().mockResolvedValueOnce(moments()).mockResolvedValue(moments(8));
  page = new AttentionPageController().begin();
  await settle();
  void page.refresh();
  await settle();
  expect(shown()).toEqual([8, 2, 9]);
  emiter.emit('delete_dynamic_from_topic_detail', page.rows[1]?.id as never);
  expect(shown()).toEqual([8, 9]);
});
