import { beforeEach, expect, test, vi } from 'vitest';
import { RewardCenterModel } from '#/model/reward';
import { termOf, timeOf } from './reward_texts';

const seconds = (time: string) => new Date(time).getTime() / 1000;
beforeEach(() => void vi.setSystemTime('2026-03-05T08:00'));

test.each([
  ['today', { etime: seconds('2026-03-05T09:05:00') }, '活动结束时间:今日9:5:0'],
  ['on another day', { etime: seconds('2026-03-06T09:05:00') }, '活动结束时间:2026年3月6日'],
  [
    'daily at midnight',
    { task_id: 1004, btime: seconds('2026-03-05T20:05'), etime: seconds('2026-03-06T00:30') },
    '今日20:05-24:30时段开播',
  ],
  ['never', {}, ''],
])('a task that ends %s says so', (_, task, words) => {
  expect(timeOf(RewardCenterModel.fromJson(task))).toBe(words);
});

test.each([
  ['today', 0, '2026-03-05T21:05:00', '（今日21:5:0截止）'],
  ['on another day', 0, '2026-12-03T09:30:00', '（2026年12月3日9:30:0截止）'],
  ['at midnight', seconds('2026-03-05T20:05'), '2026-03-06T00:00', '（今日20:05-24:00时段开播）'],
])('a red packet that can be earned until some time %s says so', (_, btime, end, words) => {
  expect(termOf({ btime, etime: seconds(end) })).toBe(words);
});
