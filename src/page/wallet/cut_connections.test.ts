import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { exchangeDiamonds } from '#/features/wallet/exchange_diamonds';
import { payAdapter } from '#/features/wallet/pay_adapter';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { certify, type Person } from '../../../sandbox/world/person';
import { ProfitState } from './red_bags/profit_state';

const [ME, PACKET, BILLS] = ['/api/user/profile/info', '/api/payment/query_packet', '/api/payment/query_user_bills'];
const WITHDRAW = '/api/payment/applywithdraw';
const EXCHANGE = '/api/payment/exchangetodiamond';

let me: Person;
let said: string[];

beforeEach(() => {
  said = [];
  world.faults.clear();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void said.push(String(text)));
  me = as(world.settle(`红娘${Math.random()}`, 2, 1));
  certify(me);
  world.withdrawals.accounts.set(me.id, 'anna@mail.cn');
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

/** Taps as often as somebody does who wants to be told that it worked. */
async function insist(tap: () => Promise<unknown>, isDone: () => boolean) {
  for (let taps = 0; taps < 5 && !isDone(); taps++) {
    await tap();
    world.withdrawals.payOut(me.id); // at once: nothing under way keeps the server from paying again
  }
}

test.each(cuts([ME, WITHDRAW, PACKET], PACKET))('a withdrawal cut $when $at goes out once', async ({ faults }) => {
  const state = new ProfitState().begin();
  await vi.waitFor(() => expect(state.balance).toBeDefined());
  state.type('20');
  for (const fault of faults) world.faults.order(fault);
  await insist(state.withdrawal.run.bind(state.withdrawal), () => said.includes('提现成功'));
  expect(said.at(-1)).toBe('提现成功');
  expect(world.withdrawals.of(me.id, 'coin').map(({ num }) => num)).toEqual([500]);

  state.end();
});

test.each(cuts([EXCHANGE, BILLS], BILLS))('an exchange cut $when $at is made once', async ({ faults }) => {
  await payAdapter.getMyBalance();
  const before = world.money.of(me.id, 'coin').num;
  for (const fault of faults) world.faults.order(fault);
  let isDone = false;
  const exchange = async () => {
    isDone = (await exchangeDiamonds.run(3, 'coin'))?.errorCode === 0;
  };
  await insist(exchange, () => isDone);
  expect([isDone, before - world.money.of(me.id, 'coin').num]).toEqual([true, 75]);
});
