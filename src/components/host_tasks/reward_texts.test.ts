import { beforeEach, expect, test, vi } from 'vitest';
import { RewardCenterModel } from '#/model/reward';
import { timeOf } from './reward_texts';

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
