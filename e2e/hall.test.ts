import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { startServices } from '../sandbox/services';
import { launch, phone } from './browser';
import { drag } from './finger';

const app = Number(new URL(process.env.APP_URL ?? 'http://localhost:8210/').port);
const HALL = '/api/play/index';

let browser: Browser;
let services: Awaited<ReturnType<typeof startServices>>;

beforeAll(async () => {
  browser = await launch();
  services = await startServices({ port: 0, bundler: app });
});
afterEach(() => services.world.faults.clear());
afterAll(async () => {
  await browser.close();
  await services.server.close();
});

/** The home page opens with the hall. */
async function enterHall(name: string) {
  const page = await phone(browser, `${services.address}?lab=home`);
  await page.getByText(name, { exact: true }).tap();
  await tab(page, '相亲').waitFor();
  return page;
}

const tab = (page: Page, name: string) => page.getByRole('tablist').getByRole('tab', { name, exact: true }).first();
const seen = (page: Page, words: string) => page.getByText(words, { exact: true }).filter({ visible: true }).first();

function openRoom(name: string, about = {}) {
  const { rooms } = services.world;
  return rooms.open(services.world.settle(name, 1, 1).id, 'LIVE', about);
}

test('each kind has its tab, and a tap on a card asks to enter the room', async () => {
  const page = await enterHall('陈默');
  await tab(page, '交友').tap();
  await seen(page, '七人游戏').waitFor();
  await tab(page, '专属').tap();
  await seen(page, '专属相亲').waitFor();
  await tab(page, '聊天室').tap();
  await seen(page, '瓜子花生备好了。').tap();
  const { events } = services.world;
  await expect.poll(() => events.find(({ md_eid }) => md_eid === 'hall_click_room')).toBeTruthy();
});

test('a hall that fails says so, and comes when it can', async () => {
  services.world.faults.order({ at: HALL, code: 500, times: 1000 });
  const page = await enterHall('苏念');
  await seen(page, '房间没有加载出来').waitFor();
  services.world.faults.clear();
  await seen(page, '重试').tap();
  await seen(page, '夏初见').waitFor();

  services.world.faults.order({ at: HALL, code: 500, message: '大厅正在打扫' });
  await drag(page, [180, 300], [180, 520]);
  await seen(page, '大厅正在打扫').waitFor();
  await seen(page, '夏初见').waitFor();
});

test('the quick start looks for a room, and keeps the hall from being used meanwhile', async () => {
  const page = await enterHall('陈默');
  await page.getByRole('button', { name: '快速相亲' }).tap();
  await seen(page, '正在为您匹配…').waitFor();
  const asked = page.waitForRequest(/randommatcher/);
  await tab(page, '专属').tap({ force: true });
  await asked;
  expect(await tab(page, '相亲').getAttribute('aria-selected')).toBe('true');
});

test('rooms stand in pages to the last one, each once, and a pull brings new ones', async () => {
  const names = Array.from({ length: 30 }, (_, i) => `新开${i}`);
  for (const name of names) openRoom(name);
  const page = await enterHall('陈默');
  const found = new Set<string>();
  await expect
    .poll(
      async () => {
        await drag(page, [180, 700], [180, 120], { ms: 100 });
        for (const text of await page.getByText(/^红娘新开\d+$/).allInnerTexts()) found.add(text);
        return seen(page, '到底啦').count();
      },
      { timeout: 20_000, interval: 100 },
    )
    .toBe(1);
  expect(found.size).toBe(names.length);

  openRoom('刚刚开播', { hotUntil: Date.now() + 60_000 });
  const home = page.getByRole('tablist', { name: '首页' }).getByRole('tab', { name: '相亲' });
  await home.tap();
  await home.tap();
  await seen(page, '红娘刚刚开播').waitFor();
});
