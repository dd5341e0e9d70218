/*
 * Measures how the list of moments performs in a phone-sized page. One function fills the world
 * with moments directly, without the app's form, then scrolls and reads frame rates and heap size.
 * The other opens a page once and hands back a function that can be run repeatedly, because each
 * run ends on the list where it began.
 */
import type { Browser } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';
import { fling } from './lists';
import { appears, touched } from './talk';

const READER = '苏念';
const PLACE = '浙江·杭州';
const PHOTOS = ['hike', 'peak', 'sunrise', 'creek', 'dogs', 'fig', 'meadow', 'wine'];

/**
 * A user scrolls through `count` moments with photos. Returns the frames a second at rest and meanwhile, and the memory
 * that the page needs.
 */
export async function feed(browser: Browser, { world, address }: Services, count: number) {
  const authors = Array.from({ length: 300 }, (_, i) => world.settle(`路人${i}`, i % 2 ? 1 : 2));
  for (let i = 0; i < count; i++) {
    const author = authors[i % authors.length];
    // One to four pictures, wrapping round the list: i = 7 gives four, namely wine, hike, peak and
    // sunrise.
    const pictures = Array.from({ length: 1 + (i % 4) }, (_, at) => `/sandbox/photo/${PHOTOS[(i + at) % 8]}.jpg`);
    if (author) world.moments.publish(author, { text: `第${i + 1}天，走到这里。`, pictures, location: PLACE });
  }
  const query = new URLSearchParams({ lab: 'moments', as: READER });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('杭州', { exact: true }).tap();
  await page.getByText('最新', { exact: true }).tap();
  // The last moment published carries the number `count`, so its text shows that the newest ones
  // have loaded.
  await page.getByText(`第${count}天，走到这里。`).first().waitFor();
  const frames = await fling(page);
  await page.waitForTimeout(3000);
  const session = await page.context().newCDPSession(page);
  // Without this, the heap size would include garbage left over from scrolling.
  await session.send('HeapProfiler.collectGarbage');
  await session.send('Performance.enable');
  const { metrics } = await session.send('Performance.getMetrics');
  await page.context().close();
  return { ...frames, memory: metrics.find(({ name }) => name === 'JSHeapUsedSize')?.value ?? Number.NaN };
}

/** A reader of moments. Each run returns the milliseconds from a tap on a moment to its comments. */
export async function listener(browser: Browser, { address }: Pick<Services, 'address'>) {
  const query = new URLSearchParams({ lab: 'moments', as: READER });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('牵手成功', { exact: true }).tap();
  const moment = page.getByText(/^恭喜房间里认识的/).first();
  await moment.waitFor();

  return async () => {
    // Both start before the tap and are awaited after it, so the page is already watching when the
    // finger lands.
    const shown = page.evaluate(appears, '看你们说的，都来都来，喜糖管够。');
    const tapped = page.evaluate(touched);
    await moment.tap();
    const time = (await shown) - (await tapped);
    await page.getByLabel('返回').last().tap();
    // If the comments were still there, the next run could find their text before its own tap.
    await page.getByText('条评论').waitFor({ state: 'detached' });
    return time;
  };
}
