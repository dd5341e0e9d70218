import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { Balance, ProfitBalanceModel } from './wallet';

test('A balance knows three kinds of money, and keeps what is written into one that was not told', () => {
  const balance = new Balance([
    { kind: 'diamond', num: 12 },
    null,
    { kind: 'ticket', num: 5 },
    { kind: 'gold', num: 312 },
  ]);
  expect(balance).toMatchObject({ diamond: { num: 12 }, coin: { num: 0 }, gold: { num: 312, yuan: '12.48' } });
  balance.coin.num = 7;
  expect(balance.coin.num).toBe(7);
  expect(() => new Balance([{ kind: 'coin', num: '7' }])).toThrow(/at \[0\]\.num$/);
});

test('Only what can be spent makes a balance another one', () => {
  const of = (num: number, cold_num = 0) => new Balance([{ kind: 'coin', num, cold_num }]);
  expect([of(5, 3), of(6), undefined].map((other) => of(5).isSame(other))).toEqual([true, false, false]);
});

test('A wallet is shown in yuan, and judged by what it shows', () => {
  const answer = { dm_error: 0, data: { num: 2500, withdral_num: 1250, cold_num: 10 }, company_limit: 30 };
  expect(ProfitBalanceModel.fromJson(answer)).toMatchObject({
    money: '100.00',
    withdrawNum: '50',
    coldNum: '0',
    companyDrawMoney: '1.20',
    isWithdrawing: false,
    itemList: [],
  });
  expect(ProfitBalanceModel.fromJson({})).toMatchObject({ money: '0.00', coldNum: '0', isWithdrawing: false });
  const isWithdrawing = (cold_num: number) => ProfitBalanceModel.fromJson({ data: { cold_num } }).isWithdrawing;
  expect([12, 13].map(isWithdrawing)).toEqual([false, true]);
});

test.each<[Json, number]>([
  [{}, 1],
  [{ withdral_num: 12 }, 1],
  [{ withdral_num: 13 }, 50],
])('With %j in it, a wallet pays out no less than %i yuan', (data, least) => {
  expect(ProfitBalanceModel.fromJson({ data, first_withdral: 1, second_withdral: 50 }).leastWithdrawal).toBe(least);
});

test('The grades of a withdrawal stand by their amount', () => {
  const grades = ProfitBalanceModel.fromJson({ withdraw_grade: { 100: 0, '030': 1, 50: '1' } }).itemList;
  expect(grades.map(({ money, isCanDraw }) => [money, isCanDraw])).toEqual([
    ['030', true],
    ['50', false],
    ['100', false],
  ]);
});
