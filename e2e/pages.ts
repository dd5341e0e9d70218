import type { Browser } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';

/** Somebody on his home page. Calls give the milliseconds until a page, opened by its route, or an empty one is there. */
export async function opener(browser: Browser, { address }: Pick<Services, 'address'>) {
  const page = await phone(browser, `${address}?lab=pages`, { isBuilt: true });
  await page.waitForFunction('globalThis.lab');
  return {
    names: await page.evaluate<string[]>('lab.names'),
    open: (name: string) => page.evaluate<number>(`lab.open(${JSON.stringify(name)})`),
    empty: () => page.evaluate<number>('lab.empty()'),
  };
}
