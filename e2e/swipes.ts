import type { Browser, Page } from 'playwright-core';
import { phone } from './browser';
import { framesOf } from './crowd';
import { drag } from './finger';
import type { Services } from './journey';

const SECONDS = 6;

/** A user swipes marriage cards. Returns the frames a second at rest and meanwhile. */
export async function swiper(browser: Browser, { address }: Pick<Services, 'address'>) {
  const query = new URLSearchParams({ lab: 'marriage_cards', as: '陈默' });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('征婚卡的标签页').tap();
  await page.getByLabel('喜欢', { exact: true }).waitFor();
  await page.waitForTimeout(3000);
  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), swipe(page)]);
  await page.context().close();
  return { idle, busy };
}

/** Drags cards to both sides, and swipes every other one away. */
async function swipe(page: Page) {
  const end = Date.now() + SECONDS * 1000;
  for (let turn = 0; Date.now() < end; turn++) {
    const to = turn % 2 ? 40 : 260;
    await drag(page, [190, 420], [to, 440], { ms: 260, pause: to === 260 ? 200 : 0 });
    await page.waitForTimeout(350);
  }
}
