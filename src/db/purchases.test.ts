import { afterEach, expect, test } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { ApplePayModel, ApplePayOrderModel } from '#/model/payment';
import { UserInfo } from '#/model/user';
import { ApplePayDataBase, ApplePayOrderDataBase } from './purchases';

const logIn = (id: number) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id });
};
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a receipt is kept once, for its buyer only, until it is verified', async () => {
  expect(await ApplePayDataBase.query()).toEqual([]);
  logIn(7);
  const receipt = (transitionId: string, serverVerificationData: string) =>
    new ApplePayModel({ userId: '7', transitionId, orderId: `order of ${transitionId}`, serverVerificationData });
  for (const each of [receipt('t1', 'paid'), receipt('t1', 'paid'), receipt('t2', '')])
    await ApplePayDataBase.insert(each);
  logIn(8);
  expect([await ApplePayDataBase.query(), await ApplePayDataBase.delete('t1')]).toEqual([[], 0]);
  logIn(7);
  expect(await ApplePayDataBase.query()).toEqual([receipt('t1', 'paid')]);
  expect([await ApplePayDataBase.delete('t1'), await ApplePayDataBase.query()]).toEqual([1, []]);
});

test('an order is deleted by its number, or with its empty receipt', async () => {
  logIn(7);
  for (const order of ['a', 'b', 'c', 'd'])
    await ApplePayOrderDataBase.insert(new ApplePayOrderModel(`p${order}`, order));
  await ApplePayDataBase.insert(new ApplePayModel({ userId: '7', orderId: 'c' }));
  await ApplePayDataBase.query();
  expect(await Promise.all(['b', 'c'].map(ApplePayOrderDataBase.deleteByOrderId))).toEqual([1, 0]);
});
