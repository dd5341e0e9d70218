import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text, type } from './journey';

let services: Services;
let page: Page;
beforeAll(async () => {
  services = await serveApp();
  page = await phone(browser, `${services.address}?lab=home`);
});
afterAll(() => services.server.close());

const tap = (words: string) => text(page, words).tap();
const seen = (words: string) => text(page, words).waitFor();
const tab = (name: string) => page.getByRole('tablist', { name: '首页' }).getByRole('tab', { name });
const open = (name: string) => expect.poll(() => tab(name).getAttribute('aria-selected')).toBe('true');

test('a new user registers and reaches the home page, also after a refusal by the server', async () => {
  await tap('新人');
  await seen('要如何介绍你呢？');
  await page.keyboard.press('Escape'); // nothing to go back to
  await tap('女士');
  await tap('确定');

  await type(page.getByLabel('昵称'), '阿月');
  expect(await page.getByLabel('昵称').inputValue()).toBe('阿月');
  await page.getByLabel('你的生日？').tap();
  await tap('确认');
  await page.getByLabel('你的婚姻状况？').tap();
  await tap('离异');
  await seen('离异');

  const refusal = { path: '/api/user/profile/info/set', code: 500, times: 1 };
  await fetch(`${services.address}sandbox/fail`, { method: 'POST', body: JSON.stringify(refusal) });
  await tap('去相遇');
  await seen('保存失败，请稍后重试');
  await tap('去相遇');
  await open('相亲');
});

test('the next start leads straight to the home page, whose tabs open by taps', async () => {
  await page.goto(services.address);
  await open('相亲');
  await tab('消息').tap();
  await open('消息');
  await tab('暖柚').tap();
  await open('暖柚');
  await seen('附近动态'); // a page that still loads would keep the back key waiting
});

/** Presses the back key until the offer comes. With a slow server it comes only at the next try. */
async function leaveToSee(offer: string) {
  await page.keyboard.press('Escape');
  await text(page, /^(您尚未签到，是否去签到？|稀有分享红包|确定要离开了吗？)$/).waitFor();
  if (await text(page, offer).isVisible()) return;
  await tap('我再看看');
  await text(page, '我再看看').waitFor({ state: 'hidden' });
  await leaveToSee(offer);
}

test('the back key asks before it leaves', async () => {
  await leaveToSee('您尚未签到，是否去签到？'); // once
  await page.keyboard.press('Escape');
  await text(page, '您尚未签到，是否去签到？').waitFor({ state: 'hidden' });
  await leaveToSee('稀有分享红包'); // once a day
  await page.keyboard.press('Escape');
  await text(page, '稀有分享红包').waitFor({ state: 'hidden' });
  await page.keyboard.press('Escape');
  await seen('确定要离开了吗？');
  await tap('我再看看');
  await open('暖柚');
  await page.keyboard.press('Escape');
  await tap('残忍离开');
  await page.waitForURL('about:blank');
});
