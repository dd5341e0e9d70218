import { expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import * as toasts from '#/utils/toast/toast_util';
import { EvaluationState } from './evaluation_state';

const HOST = 100001;

async function open(...answers: ApiResponse[]) {
  const ask = vi.spyOn(userAction, 'doGetMatchMakerScore');
  for (const answer of answers) ask.mockResolvedValueOnce(answer);
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const state = new EvaluationState(HOST, '').begin();
  onTestFinished(() => state.end());
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(answers.length));
  await vi.waitFor(() => expect(!!state.period || toast.mock.calls.length > 0).toBe(true));
  return { state, toast };
}

test('a refused score is told, and shows as none', async () => {
  const { state, toast } = await open(new ApiResponse(1, '对方不是红娘'));
  expect(toast.mock.calls).toEqual([['对方不是红娘']]);
  expect(state.period?.points).toBe('暂无评分');
});

test('a lost score is asked for again without a message', async () => {
  const { state, toast } = await open(new ApiResponse(-1), new ApiResponse(0, '', { score: 8650, good_rate: 79.5 }));
  expect([state.period?.points, state.period?.verdict]).toEqual(['87分', '好评率较高，继续加油']);
  expect(toast).not.toHaveBeenCalled();
});
