import type { Browser, Page } from 'playwright-core';
import { phone } from './browser';
import { framesOf } from './crowd';
import { drag } from './finger';
import type { Services } from './journey';
import { appears, GUARDED, touched } from './talk';

const READER = '苏念';
const PLACE = '浙江·杭州';
const PHOTOS = ['hike', 'peak', 'sunrise', 'creek', 'dogs', 'fig', 'meadow', 'wine'];
const SECONDS = 6;

/**
 * Somebody has seen so many moments with photos, to the last one, and goes through them again. Gives the frames a second
 * at rest and meanwhile, and the memory that the page needs.
 */
export async function feed(browser: Browser, { world, address }: Services, count: number) {
  const authors = Array.from({ length: 300 }, (_, i) => world.settle(`路人${i}`, i % 2 ? 1 : 2));
  for (let i = 0; i < count; i++) {
    const author = authors[i % authors.length];
    const pictures = Array.from({ length: 1 + (i % 4) }, (_, at) => `/sandbox/photo/${PHOTOS[(i + at) % 8]}.jpg`);
    if (author) world.moments.publish(author, { text: `第${i + 1}天，走到这里。`, pictures, location: PLACE });
  }
  const query = new URLSearchParams({ lab: 'moments', as: READER });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('杭州', { exact: true }).tap();
  await page.getByText('最新', { exact: true }).tap();
  await page.getByText(`第${count}天，走到这里。`).first().waitFor();
  await page.waitForTimeout(1000);
  await page.evaluate(seeAll);

  await page.waitForTimeout(2000);
  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), leaf(page)]);
  await page.waitForTimeout(3000);
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  await session.send('Performance.enable');
  const { metrics } = await session.send('Performance.getMetrics');
  await page.context().close();
  return { idle, busy, memory: metrics.find(({ name }) => name === 'JSHeapUsedSize')?.value ?? Number.NaN };
}

/** Somebody among moments. Each call gives the milliseconds from a tap on one to the comments on it. */
export async function listener(browser: Browser, { address }: Pick<Services, 'address'>) {
  const query = new URLSearchParams({ lab: 'moments', as: READER });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('牵手成功', { exact: true }).tap();
  const moment = page.getByText(/^恭喜房间里认识的/).first();
  await moment.waitFor();

  return async () => {
    await page.waitForTimeout(GUARDED);
    const shown = page.evaluate(appears, '看你们说的，都来都来，喜糖管够。');
    const tapped = page.evaluate(touched);
    await moment.tap();
    const time = (await shown) - (await tapped);
    await page.getByLabel('返回').last().tap();
    await page.getByText('条评论').waitFor({ state: 'detached' });
    return time;
  };
}

/** Flings the list back and forth. */
async function leaf(page: Page) {
  const end = Date.now() + SECONDS * 1000;
  for (let turn = 0; Date.now() < end; turn++) {
    const [from, to] = turn % 4 < 3 ? [250, 700] : [700, 250];
    await drag(page, [180, from], [180, to], { ms: 120 });
    await page.waitForTimeout(250);
  }
}

/** Goes on to the end of the list in sight until nothing more comes. */
const seeAll = async () => {
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const { innerWidth: width } = globalThis;
  const list = [...document.querySelectorAll('div')].findLast((box) => {
    const { left, right } = box.getBoundingClientRect();
    return left >= 0 && right <= width && box.scrollHeight > box.clientHeight + 500;
  });
  if (!list) throw new Error('There is no list');
  while (![...list.querySelectorAll('div')].some((box) => box.textContent === '到底啦')) {
    list.scrollTop = list.scrollHeight;
    await wait(30);
  }
};
