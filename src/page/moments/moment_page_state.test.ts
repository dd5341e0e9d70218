import { expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { momentLikes } from '#/features/moments/likes';
import type { DynamicInfo } from '#/model/moment';
import { as, world } from '../../../sandbox/test_services';
import { MomentPageState } from './moment_page_state';

test('a like that is given while the page loads stays, and is counted once', async () => {
  as({ id: 100021 });
  const writer = world.people.get(100023);
  const { id } = (writer && world.moments.publish(writer, { text: '今天的云' })) ?? {};
  const detail = () => dynamicAction.doGetDynamicDetail(String(id)) as Promise<DynamicInfo>;
  const [moment, older] = [await detail(), await detail()];
  let answer = (_: DynamicInfo) => {};
  vi.spyOn(dynamicAction, 'doGetDynamicDetail').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const page = new MomentPageState(moment, '').begin();
  await momentLikes.run(moment);
  expect(moment).toMatchObject({ isLike: 1, likeNum: 1 });
  answer(Object.assign(older, { viewNum: 99 }));
  await vi.waitFor(() => expect(moment.viewNum).toBe(99));
  expect(moment).toMatchObject({ isLike: 1, likeNum: 1 });
  page.end();
});
