import type { Browser } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';
import { appears, GUARDED, touched } from './talk';

const HOST = { name: '红娘晓月', head: '暖柚号：100001' };

/** Somebody among moments. Each call gives the milliseconds from a tap on an author's face to the head of her page. */
export async function admirer(browser: Browser, { address }: Pick<Services, 'address'>) {
  const query = new URLSearchParams({ lab: 'moments', as: '陈默' });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('杭州', { exact: true }).tap();
  const face = page.getByLabel(HOST.name, { exact: true }).first();
  await face.waitFor();

  return async () => {
    await page.waitForTimeout(GUARDED);
    const shown = page.evaluate(appears, HOST.head);
    const tapped = page.evaluate(touched);
    await face.tap();
    const time = (await shown) - (await tapped);
    await page.getByLabel('返回').last().tap();
    await page.getByText(HOST.head).waitFor({ state: 'detached' });
    return time;
  };
}
