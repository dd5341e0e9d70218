import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { DynamicInfo } from '#/model/moment';
import { RecommendedTimeline } from './timelines';

test('a new moment stands at the top until the list goes on, and then where the server has it', async () => {
  const moment = (feed_id: number) => ({ feed_category: 0, feed_info: { feed_id, user: { id: feed_id } } });
  const asked = vi.spyOn(dynamicAction, 'doGetIndexTimeline').mockImplementation(async (_key, _place, offset) => {
    const moments = Array.from({ length: 12 }, (_, i) => moment(100 + offset + i));
    return new ApiResponse(0, '', moments, { has_more: 1, offset: offset + 12 }) as never;
  });
  const list = registry.put(new RecommendedTimeline());
  await vi.waitFor(() => expect(list.rows).toHaveLength(12));
  emiter.emit('dynamic_publish_successful', DynamicInfo.fromJson({ feed_id: 7, user: { id: 1 } }));
  expect(list.rows).toHaveLength(13);
  await list.more();
  expect(list.rows).toHaveLength(24);
  emiter.emit('dynamic_publish_successful', DynamicInfo.fromJson({ feed_id: 103, user: { id: 1 } }));
  await list.refresh();
  expect(list.rows.map(({ feedId }) => feedId).indexOf(103)).toBe(3);

  emiter.emit('refresh-dynamic-force'); // the user looks for other people now
  await vi.waitFor(() => expect(list.isLoading).toBe(false));
  await list.more();
  expect(asked.mock.calls.slice(-2).map(([, , offset, isForced]) => [offset, isForced])).toEqual([
    [0, 1],
    [12, 0],
  ]);
  registry.delete(RecommendedTimeline);
});
