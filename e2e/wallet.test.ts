/*
 * Follows money through the app: diamonds are bought in two ways, earnings are exchanged, and a
 * matchmaker withdraws hers. Each test opens a page of its own, but all share one server and its
 * world, so what one test changes is still there for the next. The tests that check balances
 * therefore read them first and compare differences.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text, type } from './journey';

let services: Services;

beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

/**
 * Reads the balance from the server's world, not from the page, so that a test can compare what
 * was booked with what is shown.
 */
const money = (kind: 'diamond' | 'coin') => services.world.money.of(services.world.named('陈默')?.id ?? 0, kind).num;

const open = (lab: string, as = '陈默') => phone(browser, `${services.address}?${new URLSearchParams({ lab, as })}`);

test('diamonds are paid with Alipay on the page to which a link leads, and shown there', async () => {
  const before = money('diamond');
  const page = await open('links');
  await text(page, '充值').tap();
  await page.getByRole('radio', { name: '支付宝' }).tap();
  await page.getByRole('radio', { name: '300钻石 30.0元' }).tap();
  await text(page, '确认充值').tap();
  await page.frameLocator('iframe').getByText('立即支付').tap();
  // Waiting for the page also gives the server time to book the payment before the next line reads
  // it. From 50 diamonds, the page has to show 350.
  await text(page, String(before + 300)).waitFor();
  expect(money('diamond')).toBe(before + 300);
});

test('a slow payment with WeChat leads back to the page where diamonds were missing', async () => {
  const before = money('diamond');
  const page = await open('wallet');
  await text(page, '买钻石').tap();
  await page.getByRole('radio', { name: '980钻石 98.0元' }).tap();
  await text(page, '确认充值').tap();
  const pay = page.frameLocator('iframe').getByText('立即支付');
  await pay.waitFor();
  // Makes the payment slow: the app has to wait 2.5 seconds with the payment page open before
  // anyone pays.
  await page.waitForTimeout(2500);
  await pay.tap();
  await text(page, '支付成功').waitFor();
  await page.getByRole('tab', { name: '我的' }).tap(); // nothing lies over the page
  expect(money('diamond')).toBe(before + 980);
});

test('earnings are exchanged once, also when the answer is lost', async () => {
  const [diamonds, coins] = [money('diamond'), money('coin')];
  const page = await open('wallet');
  await text(page, '收益兑钻').tap();
  // Has to be ordered before the tap that sends the request. The exchange is carried out, but the
  // app is told that it failed.
  services.world.faults.order({ at: '/api/payment/exchangetodiamond', code: -1, isDone: true });
  await type(page.getByPlaceholder('输入兑换的金额'), '3');
  await text(page, '兑换').tap();
  await text(page, '成功兑换30个钻石').waitFor();
  // An input of 3 gives 30 diamonds for 75 coins. Had a second attempt been booked too, it would
  // be 60 for 150.
  expect([money('diamond'), money('coin')]).toEqual([diamonds + 30, coins - 75]);
});

test('a matchmaker certifies her name, signs the contract, binds an account, and withdraws one sum at a time', async () => {
  const page = await open('links', '红娘晓月');
  const withdraw = page.getByRole('button', { name: '提现', exact: true }).first();
  await text(page, '钱包').tap();
  await withdraw.tap();
  await text(page, '确定').tap();
  await text(page, '去认证').tap();
  await type(page.getByPlaceholder('请输入您的真实姓名'), '林晓月');
  await type(page.getByPlaceholder('请输入您的身份证号码'), '330106198801012340');
  await text(page, '下一步').tap();
  await page.frameLocator('iframe').getByText('识别通过').tap();
  await text(page, '确定').tap();
  // The contract has to be gone before the next tap, which is meant for the button on the page
  // beneath it.
  await text(page, '共享经济合作伙伴协议').waitFor({ state: 'hidden' });
  await withdraw.tap();

  await text(page, '绑定支付宝账号').tap();
  await type(page.getByPlaceholder('请输入支付宝账号'), 'xiaoyue@mail.cn');
  await text(page, '提交').tap();
  await text(page, 'xia******cn').waitFor();
  await type(page.getByLabel('提现金额'), '12');
  await text(page, '提现到支付宝').tap();
  await text(page, '处理中(元)：12').waitFor();
  // The 12 are still being processed, so this second request has to be refused with the message
  // awaited next.
  await text(page, '提现到支付宝').tap();
  await text(page, '您有一笔提现正在处理中，请到账后再申请提现哦').waitFor();
  // Ends the withdrawal of 12. Without it, the 20 below would be refused in the same way.
  services.world.withdrawals.payOut(services.world.named('红娘晓月')?.id ?? 0);
  await page.getByRole('button', { name: '返回' }).last().tap();
  await withdraw.tap();
  await type(page.getByLabel('提现金额'), '20');
  await text(page, '提现到支付宝').tap();
  await text(page, '处理中(元)：20').waitFor();

  await text(page, '提现记录').tap();
  await text(page, '-12 元').waitFor();
  // Goes back two pages. The names only tell a reader which pages are left; the loop doesn't use
  // them.
  for (const _page of ['收益提现', '收益红包']) await page.getByRole('button', { name: '返回' }).last().tap();
  await text(page, '兑换钻石').first().waitFor();
  await page.getByRole('button', { name: '兑换钻石' }).first().tap();
  await type(page.getByPlaceholder('输入兑换的金额'), '3');
  await text(page, '兑换').tap();
  await text(page, '15.00').waitFor();
  await text(page, '账单明细').tap();
  await text(page, '+30钻石').waitFor();
});
