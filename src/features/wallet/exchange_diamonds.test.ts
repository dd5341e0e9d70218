import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { exchangeDiamonds } from './exchange_diamonds';
import { payAdapter } from './pay_adapter';

let diamonds = 0;
let coins = 0;
let isOnline = true;
const money = () => [
  { kind: 'diamond', num: diamonds },
  { kind: 'coin', num: coins },
];
const asks = () => vi.spyOn(payAction, 'doExchangeDiamond');

/** The server makes the exchange, but its answer is lost. */
async function doUnheard(units: number): Promise<ApiResponse> {
  diamonds += (units / 25) * 10;
  coins -= units;
  return new ApiResponse(-1);
}

beforeEach(async () => {
  diamonds = 100;
  coins = 1000;
  isOnline = true;
  vi.spyOn(payAction, 'doQueryUserBill').mockImplementation(async () =>
    isOnline ? new ApiResponse<unknown[]>(0, '', money()) : new ApiResponse<unknown[]>(-1),
  );
  await payAdapter.getMyBalance();
});
afterEach(() => payAdapter.clear());

test('an exchange whose answer was lost is found in the balance', async () => {
  const ask = asks().mockImplementationOnce(doUnheard);
  expect((await exchangeDiamonds.run(3, 'coin'))?.data).toEqual({ diamonds: 30 });
  expect(ask).toHaveBeenCalledWith(75, 'coin');
});

test('the new diamonds are shown, also if the server credits them a moment later', async () => {
  vi.useFakeTimers();
  asks().mockImplementation(async () => {
    setTimeout(() => (diamonds += 30), 1000);
    return new ApiResponse(0);
  });
  await exchangeDiamonds.run(3, 'coin');
  await vi.advanceTimersByTimeAsync(3000);
  expect(payAdapter.balance?.diamond.num).toBe(130);
  vi.useRealTimers();
});

test('an exchange without an answer is not made twice, even if the diamonds are spent before the next try', async () => {
  const ask = asks().mockImplementationOnce((units) => {
    isOnline = false;
    return doUnheard(units);
  });
  for (let tries = 0; tries < 2; tries++) expect((await exchangeDiamonds.run(3, 'coin'))?.isUnknown).toBe(true);
  isOnline = true;
  diamonds -= 90;
  expect((await exchangeDiamonds.run(5, 'coin'))?.data).toEqual({ diamonds: 30 });
  expect(ask).toHaveBeenCalledTimes(1);
});

test.each([0, 600])(
  'an exchange that did not reach the server is made with the next tap, even after buying %i diamonds',
  async (bought) => {
    const ask = asks().mockResolvedValueOnce(new ApiResponse(-1)).mockResolvedValueOnce(new ApiResponse(0));
    expect((await exchangeDiamonds.run(3, 'coin'))?.isUnknown).toBe(true);
    diamonds += bought;
    expect((await exchangeDiamonds.run(4, 'coin'))?.data).toEqual({ diamonds: 40 });
    expect(ask).toHaveBeenCalledTimes(2);
  },
);

test('an exchange without an answer does not concern the next user', async () => {
  const ask = asks().mockImplementationOnce(async () => {
    payAdapter.clear();
    return new ApiResponse(-1);
  });
  await exchangeDiamonds.run(3, 'coin');
  ask.mockResolvedValueOnce(new ApiResponse(0));
  diamonds = 5000;
  expect((await exchangeDiamonds.run(4, 'coin'))?.data).toEqual({ diamonds: 40 });
  expect(ask).toHaveBeenCalledTimes(2);
});
