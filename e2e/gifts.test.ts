import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fillStage } from '../sandbox/stage';
import { drawings } from '../sandbox/world/drawings';
import { pressBack } from './browser';
import { drag } from './finger';
import { goHome, type Services, serveApp, text } from './journey';

const HOST = '红娘婉秋';

let services: Services;
let man: Page;
let woman: Page;

beforeAll(async () => {
  services = await serveApp();
  const { rooms } = services.world;
  for (const { id, owner } of rooms.all()) if (owner !== idOf(HOST)) rooms.close(id);
  fillStage(services.world);
  // It covers the descriptions of gifts.
  services.world.config.set('level_progress_in_gift_wall', { key: 'level_progress_in_gift_wall', onoff: 0 });
  [man, woman] = await Promise.all(['陈默', '苏念'].map(enter) as [Promise<Page>, Promise<Page>]);
  await man.addLocatorHandler(man.getByText('恭喜升级为'), () => pressBack(man)); // he reaches a new level by his gifts
});
afterAll(() => services?.server.close());

const idOf = (name: string) => services.world.named(name)?.id ?? 0;
const diamonds = () => services.world.money.of(idOf('陈默'), 'diamond').num;
const panel = () => man.getByRole('dialog', { name: '礼物' });
const gift = (name: string) => panel().getByRole('button', { name });

async function enter(name: string) {
  const page = await goHome(services, name);
  await text(page, HOST).tap();
  await page.getByLabel('送给夏初见').waitFor();
  return page;
}

test('a gift from the second page is given to two people at once', async () => {
  const before = diamonds();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  await panel().getByRole('checkbox', { name: '夏初见' }).tap();
  await drag(man, [330, 600], [60, 600]);
  await gift('巧克力 66钻').tap();
  await text(woman, /巧克力 x1/).waitFor();
  await expect.poll(diamonds).toBe(before - 132);
});

test('a gift out of the backpack costs no diamonds', async () => {
  const before = diamonds();
  await panel().getByRole('tab', { name: '背包' }).tap();
  await gift('玫瑰 10钻').first().tap();
  await panel().getByText('×3').waitFor({ state: 'detached' });
  expect(diamonds()).toBe(before);
});

test('repeated gifts for one person count up, and show as one message', async () => {
  const before = diamonds();
  await panel().getByRole('checkbox', { name: '夏初见' }).tap();
  await panel().getByRole('tab', { name: '普通礼物' }).tap();
  await gift('巧克力 66钻').tap();
  for (let i = 0; i < 2; i++) await man.getByLabel('再送一个巧克力').tap({ force: true });
  await woman.getByLabel('X 3').waitFor();
  await text(woman, /巧克力 x3/).waitFor();
  expect(diamonds()).toBe(before - 198);
});

test('everybody reads what was in a lucky box', async () => {
  await drag(man, [330, 600], [60, 600]);
  await gift('幸运盒 20钻').last().tap(); // the pages go round
  await text(woman, /陈默.*送给.*婉秋.*一个/).waitFor();
});

test('the description of a gift fits in one line, and its effect doesn’t widen the page', async () => {
  services.world.money.earn(idOf('陈默'), 'diamond', 6000, '充值');
  await gift('城堡 5200钻').last().tap();
  const words = await panel()
    .getByText(/灯一盏一盏亮起来/)
    .boundingBox();
  expect(words?.height).toBeLessThan(25);
  const beyond = await panel().evaluate((element) => {
    let wide = 0;
    for (let one = element.parentElement; one; one = one.parentElement)
      if (getComputedStyle(one).overflowX === 'hidden') wide = Math.max(wide, one.scrollWidth - one.clientWidth);
    return wide;
  });
  expect(beyond).toBe(0);
});

test('swipes beside the panel don’t move the room, and a tap there closes the panel', async () => {
  await drag(man, [300, 250], [60, 250]);
  await drag(man, [180, 300], [180, 60]);
  await panel().waitFor();
  await man.touchscreen.tap(180, 200);
  await panel().waitFor({ state: 'detached' });
  await text(man, '为你推荐').waitFor({ state: 'hidden' });
  expect(services.world.rooms.with(idOf('陈默'))?.owner).toBe(idOf(HOST));
});

test('a drawing costs the shown price, and appears on all phones', async () => {
  const before = diamonds();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  await panel().getByRole('tab', { name: '手绘礼物' }).tap();
  await man.getByRole('button', { name: '模板1' }).tap();
  const count = drawings.heart?.length ?? 0;
  await text(man, `${count}/150 (${count}钻)`).waitFor();
  await gift('玫瑰 10钻').tap();
  await man.touchscreen.tap(187, 220);
  await text(man, `${count + 1}/150 (${count + 10}钻)`).waitFor();
  await panel().getByRole('button', { name: '发送' }).tap();
  await woman.locator('img[src*="rose_small"]').waitFor();
  await text(woman, new RegExp(`手绘礼物.*${count + 10}钻`)).waitFor();
  await panel().waitFor({ state: 'detached' });
  expect(diamonds()).toBe(before - count - 10);
});
