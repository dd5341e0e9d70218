import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { phone } from './browser';
import { drag } from './finger';
import { app, browser } from './journey';

async function open(lab: string, sight: string): Promise<Page> {
  const page = await phone(browser, `${app}?lab=${lab}`);
  await page.getByText(sight).first().waitFor();
  return page;
}

/** The text at a point of the screen, in lists of the whole row. */
const textAt = (page: Page, x: number, y: number) =>
  page.evaluate(
    ([left = 0, top = 0]) => {
      const element = document.elementFromPoint(left, top);
      return (element?.closest('[data-testid=row]') ?? element)?.textContent ?? '';
    },
    [x, y],
  );

async function still(page: Page) {
  for (let before: string | undefined; ; ) {
    const now = await textAt(page, 20, 400);
    if (now === before) return;
    before = now;
    await page.waitForTimeout(300);
  }
}

test('ten thousand rows scroll fast without blank areas', async () => {
  const page = await open('rows', '一万行');
  await page.evaluate(() => {
    const seen = { blanks: 0, frames: 0 };
    Object.assign(window, { seen });
    const look = () => {
      const heights = Array.from({ length: 18 }, (_, i) => 60 + i * 43);
      const blank = heights.some((y) => !document.elementFromPoint(100, y)?.closest('[data-testid=row]'));
      seen.frames++;
      if (blank) seen.blanks++;
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
  const number = async () => Number.parseInt(await textAt(page, 20, 400), 10);
  for (let i = 0; i < 12; i++) await drag(page, [180, 700], [180, 100], { ms: 80 });
  await page.waitForTimeout(500);
  expect(await number()).toBeGreaterThan(100);
  for (let i = 0; i < 3; i++) await drag(page, [180, 150], [180, 750], { ms: 80 });
  const seen = await page.evaluate(() => (window as unknown as { seen: { blanks: number; frames: number } }).seen);
  expect(seen.frames).toBeGreaterThan(60);
  expect(seen.blanks).toBe(0);

  await still(page); // while the list moves, a touch would only stop it
  await page.getByText('底部').tap();
  await page.getByText('到底啦').waitFor();
  await expect.poll(() => textAt(page, 100, 620)).toMatch(/^(9999|10000)/);
});

test('a long pull refreshes the list, a short one doesn’t', async () => {
  const page = await open('rows', '刷新0次');
  await drag(page, [180, 200], [180, 280], { pause: 50 });
  await page.waitForTimeout(500);
  await page.getByText('刷新0次').waitFor();
  await drag(page, [180, 200], [180, 420], { pause: 50 });
  await page.getByText('刷新1次').waitFor();
  await expect.poll(() => textAt(page, 20, 60)).toMatch(/^1/);
});

test('folded texts, buttons, carousel, pages and wheels work by touch', async () => {
  const page = await open('gallery', '三行以后收起');
  const show = async (text: string) => {
    await page
      .getByText(text, { exact: true })
      .last()
      .evaluate((element) => element.scrollIntoView({ block: 'center' }));
    await page.waitForTimeout(300);
  };
  const placeOf = async (text: string) => {
    const box = await page.getByText(text, { exact: true }).last().boundingBox();
    if (!box) throw new Error(`"${text}" is not to be seen`);
    return [box.x + box.width / 2, box.y + box.height / 2] as const;
  };

  await page.getByText('展开').tap();
  await page.getByText('备送给下一个愿意为我撑伞的人').waitFor();
  await page.getByText('收起', { exact: false }).last().tap();
  await page.getByText('展开').waitFor();

  await show('打招呼 0');
  await page.evaluate(() => {
    const lifted = { value: performance.now(), configurable: true }; // both at once, however long the taps take
    Object.defineProperty(MouseEvent.prototype, 'timeStamp', lifted);
  });
  for (const _ of [1, 2]) await page.getByText(/^打招呼/).tap();
  await page.evaluate(() => Reflect.deleteProperty(MouseEvent.prototype, 'timeStamp'));
  for (const _ of [1, 2]) await page.getByTestId('like').tap(); // in its empty middle
  await page.getByText('打招呼 1').waitFor();
  expect(await page.getByTestId('like').innerText()).toMatch(/2$/);

  await show('自下而上的消息');
  const [, bottom] = await placeOf('自下而上的消息');
  const banner = bottom - 60;
  const first = await textAt(page, 60, banner);
  await drag(page, [300, banner], [80, banner], { ms: 120 });
  await expect.poll(() => textAt(page, 60, banner)).not.toBe(first);
  await page.getByText('交友', { exact: true }).tap();

  await show('1998年');
  const [x, y] = await placeOf('1998年');
  await drag(page, [x, y], [x, y - 72], { ms: 300, pause: 200 });
  await page.getByText('生日：2000-06-18').waitFor();

  await page.getByText('年龄', { exact: true }).tap();
  await page.getByText('确定').waitFor();
  await page.waitForTimeout(400);
  const [left, middle] = await placeOf('24岁');
  await drag(page, [left, middle], [left, middle - 36], { ms: 300, pause: 200 });
  await page.getByText('确定').tap();
  await page.getByText('年龄：25岁 35岁').waitFor();
});

test('the light around the portrait of a live user grows evenly from its edge', async () => {
  const page = await open('people', '一千个人');
  const light = page.locator('img[src*=on_live]').first();
  await light.waitFor();
  const sizes = await light.evaluate((image) => {
    const portrait = image.closest('[aria-label]')?.getBoundingClientRect() ?? new DOMRect();
    return [0, 500, 1000].map((time) => {
      for (const beat of document.getAnimations()) beat.currentTime = time;
      const { left, right, top, bottom, width } = image.getBoundingClientRect();
      const across = left + right - portrait.left - portrait.right;
      const down = top + bottom - portrait.top - portrait.bottom;
      return [width / portrait.width, Math.round(Math.hypot(across, down))];
    });
  });
  expect(sizes.map(([share = 0, aside]) => [share.toFixed(2), aside])).toEqual([
    ['1.00', 0],
    ['1.15', 0],
    ['1.30', 0],
  ]);
});
