import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { ApiResponse } from './api_common';
import { blindAction } from './blind_action';
import { dynamicAction } from './dynamic_action';
import { Fetcher, sources } from './fetcher';

const answer = (data: unknown, errorCode = 0) => {
  const response = new ApiResponse(errorCode, '动态已删除', data as never);
  vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(response);
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(response);
};

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test("somebody's moments come with whether the author is liked", async () => {
  const moment = (feed_id: number, relation_level: number, is_like: number) => ({
    feed_category: 0,
    feed_info: { feed_id, relation_level, user: { id: 5, is_like } },
  });
  answer([moment(7, 0, 1), { feed_category: 2, feed_info: 'new' }, moment(8, 8, 0)]);
  const moments = await dynamicAction.doGetUserTimelineMap(5);
  expect(moments.map(({ feedId, user }) => [feedId, user?.isLike])).toEqual([
    [7, 0],
    [8, 1],
  ]);
  answer(null);
  expect(await dynamicAction.doGetUserTimelineMap(5)).toEqual([]);
});

test('topics are known by their ids, the last of each', async () => {
  const list = [{ id: 7, name: '早' }, { id: null }, { id: 2, name: '二' }, { id: 7, name: '晚' }];
  answer({ list });
  const topics = await dynamicAction.doGetTopicsInfoMap();
  expect([...topics].map(([id, { name }]) => [id, name])).toEqual([
    ['7', '晚'],
    ['2', '二'],
  ]);
});

test.each([
  [() => dynamicAction.doGetDynamicDetail(7), undefined, 1300],
  [() => dynamicAction.doGetTopicInfo(7), undefined, 1300],
  [() => dynamicAction.doGetTopicInfo(7), undefined, 0],
  [() => dynamicAction.doGetTopicsInfoMap(), new Map(), 1300],
])('%s tells why there is nothing', async (ask, nothing, code) => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  answer(undefined, code);
  expect(await ask()).toEqual(nothing);
  expect(toast).toHaveBeenCalledExactlyOnceWith('动态已删除');
});

test.each([
  [{ count: 5 }, 0, 5],
  [{ count: -3 }, 0, 0],
  [{}, 0, 0],
  [{ count: 5 }, 7, undefined],
])('%o with code %i means %i unseen moments', async (data, code, count) => {
  answer(data, code);
  expect(await dynamicAction.attentionTabUnread()).toBe(count);
});

test.each([
  [{ task_id: 7, reward: 1 }, 0, true, 1],
  [{ task_id: 7, reward: 1 }, 0, false, 0],
  [{ task_id: 7, reward: 2 }, 0, true, 0],
  [{ reward: 1 }, 0, true, 0],
  [{ task_id: 7, reward: 1 }, 5, true, 0],
  [undefined, 0, true, 0],
])('a card answered with %o and code %i, the task centre shown: %s', async (data, code, shown, times) => {
  vi.spyOn(sources, 'leadsToTasks').mockReturnValue(shown);
  const listener = vi.fn();
  emiter.on('refresh_task_center_tasks', listener);
  answer(data, code);
  const card = { age: 30 };
  expect(await blindAction.publishBlindMessage(1, card, true)).toMatchObject({ errorCode: code });
  expect(Fetcher.apiBase.doPost).toHaveBeenCalledWith('/api/user/feed/create_blind_date_card', {
    queryParameters: { uid: 1 },
    data: { age: 30, update_slide_num: true },
  });
  expect(listener).toHaveBeenCalledTimes(times);
  emiter.off('refresh_task_center_tasks', listener);
});
