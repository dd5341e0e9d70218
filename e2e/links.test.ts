/*
 * Checks what links and embedded web pages may do in the app. The first tests open the app with a
 * link in its address, the others use a lab page whose iframe sends messages to the app. Each test
 * sets the shared `page`, which the helpers read at the moment they are called, so nothing can be
 * tapped before a phone is open.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import { phone } from './browser';
import { app, browser, text } from './journey';

const APP = 'quelvar://com.tesmar.morva';
let page: Page;
let failures: Error[];
// Closes the whole context, with any other page in it, so that no login is left for the next test.
afterEach(() => page.context().close());

const seen = (words: string) => text(page, words).waitFor();
const tap = (words: string) => text(page, words).tap();
/**
 * Web pages can lie on top of each other, and the last iframe is the topmost. It is looked up anew
 * at each use, so `web()` follows when pages open or close.
 */
const web = () => page.frameLocator('iframe').last();
const home = () => page.getByRole('tab', { name: '消息' }).waitFor();

/** Opens the app by a link, as other apps do, and logs in. */
async function openBy(link: string) {
  page = await phone(browser, `${app}?${new URLSearchParams({ lab: 'home', link })}`);
  failures = [];
  page.on('pageerror', (error) => failures.push(error));
  await tap('陈默');
}

test('a link from another app opens over the home page', async () => {
  const terms = `${app}ta/terms.html`;
  await openBy(`${APP}/web_page?${new URLSearchParams({ link: terms, title: '约定' })}`);
  await seen('约定');
  await web().getByText('我们是谁').waitFor();
  await page.getByRole('button', { name: '返回' }).tap();
  await home();

  await page.goto(`${app}?${new URLSearchParams({ link: `${APP}/task_center` })}`); // now with a logged-in user
  await web().getByText('福利中心').waitFor();
  await web().getByRole('button', { name: '返回' }).tap();
  await home();
});

test('a malformed link leads home', async () => {
  // `%zz` is no valid escape, and `decodeURIComponent` throws on it. URLSearchParams turns it into
  // `%25zz` in the address, so the app gets the link with `%zz` intact.
  await openBy(`${APP}/wallet?a=%zz`);
  await home();
  expect([failures, await page.locator('iframe').count()]).toEqual([[], 0]);
});

test('a web page of the app’s own site can use the app, the same page on another site can’t', async () => {
  page = await phone(browser, `${app}?lab=links`);
  await tap('网页和应用');
  const said = web().locator('#said');
  await web().getByText('get_self_info').tap();
  await expect.poll(() => said.textContent()).toContain('"nick": "陈默"');
  await web().getByText('show_toast_h5').tap();
  await seen('你好，我是网页');
  await web().getByText('router_push_uri').tap(); // links of the app's own pages open at once
  await seen('用户协议');
  await page.getByRole('button', { name: '返回' }).last().tap();

  await web().getByText('到别人的网站再试一次').tap();
  await web().getByText('别人的网站').waitFor();
  for (const message of ['get_self_info', 'show_toast_h5', 'recharge', 'closeAllWebview'])
    await web().getByText(message, { exact: true }).tap();
  // That nothing happens can't be waited for, so the page gets half a second to react wrongly.
  await page.waitForTimeout(500);
  expect(await said.textContent()).toContain('应用什么都不该回答');
  expect(await page.getByText('你好，我是网页').count()).toBe(0);
  await seen('网页和应用');
});

test('the Escape key also works after a touch in a web page', async () => {
  page = await phone(browser, `${app}?lab=links`);
  await tap('网页和应用');
  await web().getByText('get_self_info').tap();
  // Keys pressed in a focused iframe go to its own document and don't bubble to the outer one,
  // which is why the tap comes first.
  await page.keyboard.press('Escape');
  await page.locator('iframe').waitFor({ state: 'detached' });
});
