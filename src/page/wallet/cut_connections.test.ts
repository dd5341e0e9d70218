import { afterEach, beforeEach, expect, test } from 'vitest';
import { exchangeDiamonds } from '#/features/wallet/exchange_diamonds';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { as, world } from '../../../sandbox/test_services';

const [EXCHANGE, BILLS] = ['/api/payment/exchangetodiamond', '/api/payment/query_user_bills'];

beforeEach(() => {
  world.faults.clear();
  as(world.settle(`红娘${Math.random()}`, 2, 1));
});
afterEach(() => payAdapter.clear());

/** Before the request arrives, before its answer does, and after that, when nothing can be looked up either. */
const cuts = (paths: string[], lookUp: string) =>
  paths.flatMap((at) => [
    { when: 'before', at, faults: [{ at, code: -1 }] },
    { when: 'during', at, faults: [{ at, code: -1, isDone: true }] },
    {
      when: 'after',
      at,
      faults: [
        { at, code: -1, isDone: true },
        { at: lookUp, code: -1, times: 2 },
      ],
    },
  ]);

test.each(cuts([EXCHANGE, BILLS], BILLS))('an exchange cut $when $at is made once', async ({ faults }) => {
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  await payAdapter.getMyBalance();
  const before = world.money.of(me, 'coin').num;
  for (const fault of faults) world.faults.order(fault);
  let isDone = false;
  for (let taps = 0; taps < 5 && !isDone; taps++) isDone = (await exchangeDiamonds.run(3, 'coin'))?.errorCode === 0;
  expect([isDone, before - world.money.of(me, 'coin').num]).toEqual([true, 75]);
});
