/*
 * Tests the ways to log in and how a login lasts, ends or fails. Each test opens its own phone,
 * but all share one world, so a test can read the codes that were sent, end a session or close an
 * account there. Settings and ordered faults are cleared after each test, while people, accounts
 * and sent texts stay. Vendors' pages appear in an iframe and need more care before a tap than the
 * app's own buttons.
 */
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, type } from './journey';

const [NAME, NUMBER] = ['苏念', '13800100021'];

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
// Runs after failed tests, too; otherwise the faults ordered for 1000 requests could spoil the
// next test.
afterEach(() => {
  services.world.config.clear();
  services.world.faults.clear();
});
afterAll(() => services.server.close());

/** The topmost one: a replaced page stays visible until the new one has come up. */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const home = (page: Page) => page.getByText('关注').waitFor();

/**
 * Taps a button on a vendor's page, once it is drawn and at rest. Playwright would tap in a frame before it is visible.
 */
async function agree(page: Page, name: string) {
  const found = page.frameLocator('iframe').getByRole('button', { name, exact: true });
  // `buffered` also delivers paints from before the observer existed, so this ends whether the
  // page is already drawn or not.
  await found.evaluate(
    () => new Promise<void>((done) => new PerformanceObserver(() => done()).observe({ type: 'paint', buffered: true })),
  );
  // The frame has come to rest when its left edge is at 0.
  await page.waitForFunction(() => document.querySelector('iframe')?.getBoundingClientRect().x === 0);
  await found.tap();
}

/** Types the phone number and returns the code that was sent. */
async function typeNumber(page: Page) {
  await button(page, '其他登录方式').tap();
  await button(page, '已阅读并同意').tap();
  await type(page.getByPlaceholder('输入手机号码'), NUMBER);
  // Texts of earlier tests are still in the list. Only when it has grown by one is the last entry
  // the code for this login.
  const before = services.world.texts.length;
  await button(page, '下一步').tap();
  await expect.poll(() => services.world.texts.length).toBe(before + 1);
  return services.world.texts.at(-1)?.code ?? '';
}

test('a phone number and its code log in, the login lasts over restarts, and an ended session leads back to it', async () => {
  const page = await phone(browser, services.address);
  const code = await typeNumber(page);
  // A code that is certainly wrong: 2222 if the right one is 1111, otherwise 1111.
  await type(page.getByLabel('验证码'), code === '1111' ? '2222' : '1111');
  await page.getByText('验证码错误，请输入正确的验证码').waitFor();
  await type(page.getByLabel('验证码'), code);
  await home(page);

  await page.reload();
  await home(page);
  await expect.poll(() => button(page, '其他登录方式').count()).toBe(0);

  // Ends the session in the world only; the page still believes in its login until it is loaded
  // again.
  services.world.logOut(services.world.named(NAME)?.id ?? 0);
  await page.reload();
  await button(page, '其他登录方式').waitFor();
  // Once more, to see that the old login doesn't come back with the next start.
  await page.reload();
  await button(page, '其他登录方式').waitFor();
});

test('a closed account can be opened again', async () => {
  const { accounts, people } = services.world;
  const me = services.world.named(NAME);
  accounts.closed.add(me?.id ?? 0);
  // Taken after closing the account. The same number at the end shows that the old account was
  // restored and no new person was created.
  const known = people.size;
  const page = await phone(browser, services.address);
  const code = await typeNumber(page);
  await type(page.getByLabel('验证码'), code);
  await button(page, '恢复旧账号').tap();
  await page.getByText(`您将恢复使用账号"${NAME}"`).waitFor();
  await button(page, '确认').tap();
  await home(page);
  expect([accounts.closed.size, people.size]).toEqual([0, known]);
});

test('on an iPhone, a login with Apple is bound to the number of the SIM card', async () => {
  services.world.config.set('login_index_ab', { key: 'login_index_ab', onoff: 0 });
  const page = await phone(browser, `${services.address}?os=ios`);
  await button(page, '同意并继续').waitFor();
  // Before consent nothing may be sent to the API or the log. Absence can't be waited for, so
  // stray requests get a second to show up among the page's resources.
  await page.waitForTimeout(1000);
  const sent = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  expect(sent.filter((address) => /\/(api|log)\//.test(address))).toEqual([]);
  await button(page, '同意并继续').tap();
  await button(page, '通过Apple登录').tap();
  await button(page, '已阅读并同意').tap();
  await agree(page, '继续');
  await button(page, '本机号码一键绑定').tap();
  await agree(page, '一键登录');
  await page.getByText('要如何介绍你呢？').waitFor();
});

test('with a broken server the login page still opens, and shows an error', async () => {
  // An HTML error page in place of each answer, like that of a gateway whose server is down, so
  // the app can't read it as data.
  services.world.faults.order({ at: '/api/', body: '<html>502</html>', times: 1000 });
  const page = await phone(browser, services.address);
  await button(page, '其他登录方式').tap();
  await button(page, '已阅读并同意').tap();
  await type(page.getByPlaceholder('输入手机号码'), NUMBER);
  await button(page, '下一步').tap();
  await page.getByText('网络异常，请稍后重试').waitFor();
});
