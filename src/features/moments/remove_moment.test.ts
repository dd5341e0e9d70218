import { expect, test, vi } from 'vitest';
import * as menu from '#/components/dialog/bottom_pop';
import * as questions from '#/components/dialog/confirm_dialog';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { offerToDelete } from './remove_moment';
import { UserMoments } from './user_moments';

const AUTHOR = 100021;

test.each([
  ['says yes', undefined, true],
  ['was lost', { code: -1 }, false],
  ['says no', { code: 403, message: '只能删除自己的动态' }, false],
])('a moment whose deletion had an answer that %s', async (_, fault, isGone) => {
  as({ id: AUTHOR });
  vi.spyOn(menu, 'showBottomPop').mockResolvedValue('删除');
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(true);
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const writer = world.people.get(AUTHOR);
  if (writer) world.moments.publish(writer, { text: '今天的云' });
  const list = new UserMoments(AUTHOR).begin();
  await vi.waitFor(() => expect(list.rows.length).toBeGreaterThan(0));
  const [moment] = list.rows;
  if (!moment) throw new Error('there are too few');
  if (fault) world.faults.order({ at: '/api/user/feed/del', times: 1, ...fault });
  await offerToDelete(moment);
  expect([list.rows.includes(moment), toast.mock.lastCall?.[0] === '动态删除成功']).toEqual([!isGone, isGone]);
  list.end();
});
