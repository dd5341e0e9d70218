import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { hideAuthor } from '#/features/moments/author_acts';
import { DynamicInfo } from '#/model/moment';
import { RecommendedListModel } from '#/model/topic';
import { setBlockedDynamicUserIdList } from '#/utils/prefs/social';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { AddTopicState } from './add_topic_state';
import { LATEST, TopicMoments } from './topic_moments';

const toast = vi.fn();
beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast.mockReset());
  as({ id: 100021 });
});
afterEach(() => setBlockedDynamicUserIdList([]));

async function opened(topic: string) {
  const list = new TopicMoments({ topic }, LATEST);
  list.begin();
  await vi.waitFor(() => expect(list.isKnown).toBe(true));
  return list;
}

test('a list follows its moments and their authors, and takes in no others', async () => {
  const list = await opened('5');
  const [first, second] = list.rows;
  if (!first?.user || !second) throw new Error('there are too few');
  const { length } = list.rows;

  emiter.emit('update_dynamic_infio', new DynamicInfo({ feedId: 1, feedIdS: '1' }));
  const changed = new DynamicInfo({ ...first, commentNum: 99 });
  emiter.emit('update_dynamic_infio', changed);
  emiter.emit('change-like-flag-status', first.user.id);
  emiter.emit('user.followed', first.user.id);
  expect(list.rows).toHaveLength(length);
  expect(list.rows[0]).toMatchObject({ commentNum: 99, isAuthorFollowed: true, user: { isLike: 1 } });

  emiter.emit('delete_dynamic_from_topic_detail', second.id);
  hideAuthor(first);
  const ids = (moments: readonly DynamicInfo[]) => moments.map(({ user }) => user?.id);
  expect(list.rows).not.toContain(second);
  expect(ids(list.rows)).not.toContain(first.user.id);
  expect(ids((await opened('5')).rows)).not.toContain(first.user.id);
  list.end();
});

test('a pull goes on from what the last answer said', async () => {
  const list = await opened('3');
  const ask = vi.spyOn(dynamicAction, 'fetchNearListData');
  await list.refresh();
  expect(ask.mock.calls[0]?.[2]).toMatchObject({ offset: 0, timestamp: expect.any(Number) });
  expect(ask.mock.calls[0]?.[2].timestamp).toBeGreaterThan(0);
  list.end();
});

test('three topics at most, also where the third was chosen while another was being made', async () => {
  const topic = (name: string) => RecommendedListModel.fromJson({ code: name, name });
  const state = new AddTopicState([topic('一'), topic('二')]);
  state.begin();
  state.setText('排队摸狗');
  const making = state.creating.run();
  state.choose(topic('二'));
  state.choose(topic('三'));
  await making;
  expect(state.chosen.map(({ name }) => name)).toEqual(['一', '二', '三']);
  expect(toast.mock.calls.flat()).toEqual(['不能添加相同的话题', '最多只能添加三个话题']);

  state.remove(state.chosen[0] as RecommendedListModel);
  await state.creating.run();
  const made = world.moments.topics.find(({ name }) => name === '排队摸狗');
  expect(state.chosen.at(-1)).toMatchObject({ code: String(made?.id), name: '排队摸狗', id: 0 });
  state.end();
});
