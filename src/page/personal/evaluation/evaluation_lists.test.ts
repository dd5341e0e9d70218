import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { Evaluations } from './evaluation_lists';

test('a matchmaker finds what a guest wrote also behind a page of others who gave labels only', async () => {
  vi.spyOn(userAction, 'doGetEvaluationDetail').mockImplementation(async (index) => {
    const list =
      index > 1 ? [{ id: 101, content: '很用心' }] : Array.from({ length: 20 }, (_, i) => ({ id: index * 20 + i }));
    return new ApiResponse(0, '', { list });
  });
  const evaluations = new Evaluations(1).begin();
  await vi.waitFor(() => expect(evaluations.isLoading).toBe(false));
  expect(evaluations.rows.map(({ content }) => content)).toEqual(['很用心']);
  evaluations.end();
});
