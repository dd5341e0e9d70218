import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startServices } from '../sandbox/services';
import { launch, phone } from './browser';

const app = Number(new URL(process.env.APP_URL ?? 'http://localhost:8080/').port);
const HOST = '红娘云姐';

let browser: Browser;
let services: Awaited<ReturnType<typeof startServices>>;

beforeAll(async () => {
  browser = await launch();
  services = await startServices({ port: 0, bundler: app });
  services.world.manners.invite = () => {}; // the others stay at home
});
afterAll(async () => {
  await browser.close();
  await services.server.close();
});

const open = (lab: string, name: string) =>
  phone(browser, `${services.address}?${new URLSearchParams({ lab, as: name })}`);
const seen = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).first();

async function openHome(name: string) {
  const page = await open('home', name);
  await seen(page, name).tap();
  await page.getByRole('tab', { name: '消息' }).waitFor();
  return page;
}

/** As if the user had put the app away. */
const hide = (page: Page) =>
  page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });

test('people come to the mic by invitation and by asking, and leave it when they are gone', async () => {
  const patience = { alert_tips: '你还在直播间吗？', check_duration_with_male: 1, alert_response_duration: 5 };
  services.world.config.set('room_alive_check', { key: 'room_alive_check', onoff: 1, data: patience });
  const [host, woman, man] = await Promise.all([open('room', HOST), openHome('苏念'), openHome('陈默')]);
  await seen(host, '开播').tap();
  await seen(host, '邀请').tap();
  await seen(host, '推荐用户').tap();
  await seen(host, '一键邀请').tap();
  await seen(host, /^已成功邀请\d+人$/).waitFor();
  await seen(host, /^一键邀请 \(\d+\)$/).waitFor();
  expect(await host.getByRole('button', { name: '邀请苏念' }).count()).toBe(0);

  await seen(man, '暂时不去').tap();
  await seen(woman, '免费相亲').tap();
  await woman.getByTestId('seat-1').getByText('苏念').waitFor();
  await host.touchscreen.tap(187, 100); // beside the list
  await seen(host, '苏念').waitFor();

  await seen(man, HOST).tap();
  await seen(man, '申请相亲').tap();
  await seen(man, '等待同意').waitFor();
  await seen(host, '接受').tap();
  await seen(man, '连麦中').waitFor();
  await woman.getByTestId('seat-2').getByText('陈默').waitFor();

  await hide(man);
  await seen(man, patience.alert_tips).waitFor();
  await seen(woman, '男嘉宾专属位').waitFor();
  expect(await seen(man, patience.alert_tips).count()).toBe(0);
});
