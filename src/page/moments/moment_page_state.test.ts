import { expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { DynamicInfo } from '#/model/moment';
import { relationOf } from '#/model/relation';
import { as, world } from '../../../sandbox/test_services';
import { MomentPageState } from './moment_page_state';

test.each([
  ['is followed', 32, false],
  ['is not followed', 8, true],
])('an author who %s', async (_, level, showsFollow) => {
  const me = as({ id: 100021 });
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(level));
  const moment = DynamicInfo.fromJson({ feed_id: 1, user: { id: 100035 }, relation_level: 32 });
  const before = world.visits.times(me.id, 100035);
  const page = new MomentPageState(moment, '').begin();
  await vi.waitFor(() => expect(moment.followedUser).toBe(!showsFollow));
  expect(page.showsFollow).toBe(showsFollow);
  await vi.waitFor(() => expect(world.visits.times(me.id, 100035)).toBeGreaterThan(before)); // the author learns of it
  page.end();
});
