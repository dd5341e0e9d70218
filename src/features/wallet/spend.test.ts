import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { payAdapter } from './pay_adapter';
import { spend } from './spend';

const PRICE = 10;
const unanswered = new ApiResponse(-1001, '请求超时');

let user = 7;
/** The server's books. */
let diamonds: number;
let isReachable: boolean;

beforeEach(() => {
  [diamonds, isReachable] = [100, true];
  payAdapter.clear();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ++user });
  vi.spyOn(payAction, 'doQueryUserBill').mockImplementation(async () =>
    isReachable ? new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamonds }]) : new ApiResponse(-1),
  );
});

const take = async () => {
  diamonds -= PRICE;
  return new ApiResponse(0);
};
/** Without an answer. The server is away, or only its answer is lost. */
const lose = (isDone: boolean) => async () => {
  if (isDone) await take();
  return unanswered;
};
const give = (send: () => Promise<ApiResponse>, to = 8) => spend(`gift 1 to ${to}`, PRICE, send);

test('a payment whose answer was lost counts as paid if the balance shows it', async () => {
  expect((await give(lose(true))).errorCode).toBe(0);
  expect((await give(take)).errorCode).toBe(0); // another one
  expect(diamonds).toBe(80);
});

test('a payment that did not reach the server is made with the next tap', async () => {
  expect((await give(lose(false))).isUnknown).toBe(true);
  expect((await give(take)).errorCode).toBe(0);
  expect(diamonds).toBe(90);
});

test('a payment that was made while the answer and the balance were out of reach is not made again', async () => {
  await payAdapter.getMyBalance();
  isReachable = false;
  const pay = vi.fn(take);
  for (const send of [lose(true), pay]) expect((await give(send)).isUnknown).toBe(true);
  isReachable = true;
  expect([(await give(pay)).errorCode, diamonds, pay.mock.calls]).toEqual([0, 90, []]);
});

test('other payments at the same time do not hide it', async () => {
  await payAdapter.getMyBalance();
  const before = give(async () => {
    await give(take, 9);
    diamonds -= 20; // a minute on the mic
    return lose(true)();
  });
  expect([(await before).errorCode, diamonds]).toEqual([0, 60]);
});

test('after a lost answer the balance is read until the server answers', async () => {
  vi.useFakeTimers();
  await payAdapter.getMyBalance();
  isReachable = false;
  await give(lose(true));
  await vi.advanceTimersByTimeAsync(5000);
  isReachable = true;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(payAdapter.balance?.diamond.num).toBe(90);
});

test('of several gifts whose answers were lost, only the paid one counts', async () => {
  await payAdapter.getMyBalance();
  const ends: (() => void)[] = [];
  const row = [true, false, false].map((isDone) =>
    give(() => new Promise((answer) => ends.push(() => answer(lose(isDone)())))),
  );
  await vi.waitFor(() => expect(ends).toHaveLength(3));
  for (const end of ends) end();
  expect((await Promise.all(row)).filter(({ errorCode }) => errorCode === 0)).toHaveLength(1);
  await give(take);
  expect(diamonds).toBe(80);
});

test('without enough diamonds nothing is sent', async () => {
  diamonds = 5;
  const pay = vi.fn(take);
  expect([(await give(pay)).errorCode, pay.mock.calls]).toEqual([303, []]);
});
