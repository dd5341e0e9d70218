import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text, type } from './journey';

let services: Services;

beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

const money = (kind: 'diamond' | 'coin') => services.world.money.of(services.world.named('陈默')?.id ?? 0, kind).num;

const open = (lab: string) => phone(browser, `${services.address}?${new URLSearchParams({ lab, as: '陈默' })}`);

test('diamonds are paid with Alipay on the page to which a link leads, and shown there', async () => {
  const before = money('diamond');
  const page = await open('links');
  await text(page, '充值').tap();
  await page.getByRole('radio', { name: '支付宝' }).tap();
  await page.getByRole('radio', { name: '300钻石 30.0元' }).tap();
  await text(page, '确认充值').tap();
  await page.frameLocator('iframe').getByText('立即支付').tap();
  await text(page, String(before + 300)).waitFor();
  expect(money('diamond')).toBe(before + 300);
});

test('whoever took his time in WeChat is back where he lacked diamonds', async () => {
  const before = money('diamond');
  const page = await open('wallet');
  await text(page, '买钻石').tap();
  await page.getByRole('radio', { name: '980钻石 98.0元' }).tap();
  await text(page, '确认充值').tap();
  const pay = page.frameLocator('iframe').getByText('立即支付');
  await pay.waitFor();
  await page.waitForTimeout(2500);
  await pay.tap();
  await text(page, '支付成功').waitFor();
  await page.getByRole('tab', { name: '我的' }).tap(); // nothing lies over the page
  expect(money('diamond')).toBe(before + 980);
});

test('earnings whose exchange gets no answer become diamonds once', async () => {
  const [diamonds, coins] = [money('diamond'), money('coin')];
  const page = await open('wallet');
  await text(page, '收益兑钻').tap();
  services.world.faults.order({ at: '/api/payment/exchangetodiamond', code: -1, isDone: true });
  await type(page.getByPlaceholder('输入兑换的金额'), '3');
  await text(page, '兑换').tap();
  await text(page, '成功兑换30个钻石').waitFor();
  expect([money('diamond'), money('coin')]).toEqual([diamonds + 30, coins - 75]);
});
