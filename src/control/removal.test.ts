import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { connectivity } from '#/platform/device/connectivity';
import { TestNetwork } from '../../sandbox/test_network';
import { removal } from './removal';

test('what is deleted just as the line breaks for a moment is told as gone', async () => {
  vi.useFakeTimers();
  const network = new TestNetwork();
  network.beKnownTo(connectivity);
  const stored = new Set([7]);
  const remove = async (id: number) => {
    const isDone = stored.delete(id);
    return new ApiResponse(!network.isUp ? -1 : isDone ? 0 : 404);
  };
  const removing = removal(remove, { isGone: async (id) => network.isUp && !stored.has(id) });
  void network.cut(1);
  const answer = removing.run(7);
  await vi.advanceTimersByTimeAsync(2000);
  expect((await answer)?.errorCode).toBe(0);
  vi.useRealTimers();
});
