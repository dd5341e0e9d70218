import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { DynamicInfo } from '#/model/moment';
import { RecommendedTimeline } from './timelines';

test('a new moment stands at the top until the list goes on, and then where the server has it', async () => {
  const moment = (feed_id: number) => ({ feed_category: 0, feed_info: { feed_id, user: { id: feed_id } } });
  vi.spyOn(dynamicAction, 'doGetIndexTimeline').mockImplementation(async (_key, _place, offset = 0) => {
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
  registry.delete(RecommendedTimeline);
});
