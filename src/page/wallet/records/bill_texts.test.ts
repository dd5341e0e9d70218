import { expect, test } from 'vitest';
import { Profit } from '#/model/wallet';
import { expenseAmount, expenseTitle, incomeAmount, incomeTitle } from './bill_texts';

const from_name = '苏念';
const bill = (source_type: number, to_num: number, to_money_kind = 'diamond', source_title = '') =>
  Profit.fromJson({ source_type, to_num, to_money_kind, source_title, from_name });

test.each([
  [bill(1034, 10, 'coin', '玫瑰'), '收到 苏念 的礼物', '+0.40元'],
  [bill(9, 0, 'gold', '春节红包'), '春节红包', '0.00元'],
  [bill(9, 30), '活动奖励', '+30钻石'],
  [bill(1037, -5), '钻石兑换', ''],
  [bill(1037, 5, 'ticket'), '钻石兑换', '+5'],
])('an income reads %#', (income, title, amount) => {
  expect([incomeTitle(income), incomeAmount(income)]).toEqual([title, amount]);
});

test.each([
  [bill(1034, -20, 'diamond', '送出玫瑰'), '送出玫瑰', '-20 钻石'],
  [bill(1035, 8), '在 苏念 房间上麦', '+8 钻石'],
  [bill(1056, -50), '甜蜜转盘3次', '-50 钻石'],
  [bill(1056, -40), '甜蜜转盘2次', '-40 钻石'],
  [bill(9, 0), '', '0 钻石'],
])('an expense reads %#', (expense, title, amount) => {
  expect([expenseTitle(expense), expenseAmount(expense)]).toEqual([title, amount]);
});
