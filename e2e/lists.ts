import type { Page } from 'playwright-core';
import { framesOf } from './crowd';
import { drag } from './finger';

const SECONDS = 6;

/**
 * Loads the visible list to its end, and flings it back and forth. Returns the frames a second at rest and meanwhile.
 */
export async function fling(page: Page) {
  await page.waitForTimeout(1000);
  await page.evaluate(seeAll);
  await page.waitForTimeout(2000);
  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), leaf(page)]);
  return { idle, busy };
}

/** Flings the visible list back and forth, above `bottom`. */
export async function leaf(page: Page, bottom = 700) {
  const end = Date.now() + SECONDS * 1000;
  for (let turn = 0; Date.now() < end; turn++) {
    const [from, to] = turn % 4 < 3 ? [250, bottom] : [bottom, 250];
    await drag(page, [180, from], [180, to], { ms: 120 });
    await page.waitForTimeout(250);
  }
}

/** Scrolls the visible list to its end. */
const seeAll = async () => {
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const { innerWidth: width } = globalThis;
  const inSight = () =>
    [...document.querySelectorAll('div')].findLast((box) => {
      const { left, right } = box.getBoundingClientRect();
      return left >= 0 && right <= width && box.scrollHeight > box.clientHeight + 500 && box.checkVisibility();
    });
  let list = inSight();
  for (let tries = 0; !list && tries < 100; tries++) {
    await wait(100);
    list = inSight();
  }
  if (!list) throw new Error('There is no list');
  while (![...list.querySelectorAll('div')].some((box) => box.textContent === '到底啦')) {
    list.scrollTop = list.scrollHeight;
    await wait(30);
  }
};
