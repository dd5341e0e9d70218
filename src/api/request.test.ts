import { expect, test, vi } from 'vitest';
import { ApiResponse } from './api_common';
import { repeated } from './request';

const [LOST, DONE, REFUSED] = [-1, 0, 1054].map((code) => new ApiResponse(code)) as [
  ApiResponse,
  ApiResponse,
  ApiResponse,
];

test.each([
  ['lost', [LOST, DONE], DONE, 2],
  ['lost twice', [LOST, LOST], LOST, 2],
  ['a refusal', [REFUSED, DONE], REFUSED, 1],
  ['there', [DONE, LOST], DONE, 1],
])('what may be done twice is said once more only where the answer is lost: %s', async (_, answers, told, times) => {
  const ask = vi.fn(async () => answers.shift() ?? LOST);
  expect([await repeated(ask), ask.mock.calls.length]).toEqual([told, times]);
});
