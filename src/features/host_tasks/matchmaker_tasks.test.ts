import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { type MatchMakerTask, MatchMakerTasks } from './matchmaker_tasks';

const row = { title: '今日开播', reward: 1, need_reward: 1, receive_diamond: 20, receive_coin: 50, recall_url: '/c' };

function open(task_id = 1002) {
  const claimed = vi.spyOn(activityAction, 'doGetSelectRewar').mockResolvedValue(new ApiResponse(0));
  const state = new MatchMakerTasks({ totle_reward: 20, random_reward: 0, data: [{ ...row, task_id }, null] }).begin();
  return { state, claimed, task: state.tasks[0] as MatchMakerTask };
}

test.each([
  ['diamond', 1],
  ['coin', 2],
] as const)('a reward is claimed once, as %s', async (payment, type) => {
  const { state, task, claimed } = open();
  state.press(task);
  expect([state.open, claimed.mock.calls]).toEqual([task, []]);
  state.choose(task, payment);
  state.press(task);
  state.press(task);
  await vi.waitFor(() => expect(task.isWaiting).toBe(false));
  expect(claimed.mock.calls).toEqual([['/c', 1002, type]]);
  expect([task.reward, state.random, state.open]).toEqual([2, 2, undefined]);
});

test('a reward that was refused can be claimed again with the same payment', async () => {
  const { state, task, claimed } = open();
  claimed.mockResolvedValueOnce(new ApiResponse(1921, '任务还没有完成'));
  state.press(task);
  state.choose(task, 'coin');
  state.press(task);
  await vi.waitFor(() => expect(state.isChosen(task)).toBe(false));
  expect([task.isWaiting, state.random, state.paymentOf(task)]).toEqual([true, 0, 'coin']);
});

test('the host’s reward has one form only', async () => {
  const { state, task, claimed } = open(1011);
  const host = vi.spyOn(activityAction, 'doGetHostRewar').mockResolvedValue(new ApiResponse(0));
  state.press(task);
  await vi.waitFor(() => expect(task.isWaiting).toBe(false));
  expect([host.mock.calls, claimed.mock.calls, state.random]).toEqual([[['/c', 1011]], [], 0]);
});
