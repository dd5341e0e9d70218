import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { GiftModel } from '#/model/gift';
import { Backpack } from './backpack';

const rose = new GiftModel({ id: 4, giftExpire: 99 });

/** What the server knows. */
let held: number;
let isReachable: boolean;
let pack: Backpack;

beforeEach(async () => {
  [held, isReachable] = [9, true];
  vi.spyOn(giftAction, 'getPackList').mockImplementation(async () =>
    isReachable ? [rose.copy({ giftNum: held })] : undefined,
  );
  pack = new Backpack(0, () => {});
  await pack.load();
});

const take = async () => {
  held--;
  return new ApiResponse(0);
};
/** Without an answer. The server is away, or only its answer is lost. */
const lose = (isDone: boolean) => async () => {
  if (isDone) await take();
  return new ApiResponse(-1);
};
const give = async (send: () => Promise<ApiResponse>, to = 'Anna') =>
  (await pack.give(`rose to ${to}`, rose, 1, send)).errorCode === 0;

test('nobody says what it holds before the server has, and a later silence changes nothing', async () => {
  isReachable = false;
  const other = new Backpack(0, () => {});
  const phases = [other.phase];
  for (isReachable of [false, true, false]) {
    await other.load();
    phases.push(other.phase);
  }
  expect(phases).toEqual(['loading', 'failed', 'loaded', 'loaded']);
});

test('what has left the backpack without an answer is given', async () => {
  expect([await give(lose(true)), await give(take), held, pack.heldOf(rose)]).toEqual([true, true, 7, 7]);
});

test('what hasn’t is given with the next tap', async () => {
  expect([await give(lose(false)), await give(take), held]).toEqual([false, true, 8]);
});

test('nothing is given twice while nobody knows, nor where the server was only late', async () => {
  isReachable = false;
  expect([await give(lose(false)), await give(take), held]).toEqual([false, false, 9]);
  isReachable = true;
  await take();
  expect([await give(take), held]).toEqual([true, 8]);
});

test('what others get meanwhile says nothing of a gift in doubt', async () => {
  await give(lose(false));
  expect([await give(take, 'Ben'), await give(take), held]).toEqual([true, true, 7]);
});
