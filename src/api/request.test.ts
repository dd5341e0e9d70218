import { expect, test, vi } from 'vitest';
import { connectivity } from '#/platform/device/connectivity';
import { TestNetwork, wait } from '../../sandbox/test_network';
import { ApiResponse } from './api_common';
import { auctionAction } from './auction_action';
import { Fetcher } from './fetcher';
import { giftLists } from './gift_lists';
import { payAction } from './pay_action';
import { repeated } from './request';
import { roomAction } from './room_action';

const [LOST, DONE, REFUSED] = [-1, 0, 1054].map((code) => new ApiResponse(code, '', {})) as [
  ApiResponse,
  ApiResponse,
  ApiResponse,
];

test.each([
  ['lost', [LOST, DONE], DONE, 2],
  ['lost twice', [LOST, LOST], LOST, 2],
  ['a refusal', [REFUSED, DONE], REFUSED, 1],
  ['there', [DONE, LOST], DONE, 1],
])('a request that may be sent twice is repeated once, if its answer was lost: %s', async (_, answers, told, times) => {
  const ask = vi.fn(async () => answers.shift() ?? LOST);
  expect([await repeated(ask), ask.mock.calls.length]).toEqual([told, times]);
});

test.each([
  ['a moment', 2, DONE],
  ['longer', 60, LOST],
])('without a network for %s the second try waits for it, but not for long', async (_, seconds, told) => {
  vi.useFakeTimers();
  const network = new TestNetwork();
  network.beKnownTo(connectivity);
  void network.cut(seconds);
  const coming = repeated(async () => (network.isUp ? DONE : LOST));
  const late = wait(4);
  await vi.advanceTimersByTimeAsync(4000);
  expect(await Promise.race([coming, late])).toBe(told);
  vi.useRealTimers();
});

test.each<[what: string, ask: () => Promise<Pick<ApiResponse, 'errorCode'>>]>([
  ['leave a room', () => roomAction.doLeaveRoom('r1', 'l1', 9)],
  ['close a room', () => roomAction.doCloseRoom('r1', 'l1', 7, 0)],
  ['leave the mic', () => roomAction.doEndLink('r1', 'l1', 's1')],
  ['leave the mic of a chat room', () => auctionAction.doUpdateRole('chat', 'del', 7, 'l1', null, { slot: '3' })],
  ['load the prices of diamonds', () => payAction.doGetInfo()],
  ['load the bills', () => payAction.doQueryUserBill()],
  ['load the gifts', async () => ({ errorCode: (await giftLists.getGiftListV2(0, 1)) ? 0 : -1 })],
])('works although the first answer is lost: %s', async (_, ask) => {
  for (const way of ['doGet', 'doPost'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockResolvedValueOnce(LOST).mockResolvedValue(DONE);
  expect((await ask()).errorCode).toBe(0);
});
