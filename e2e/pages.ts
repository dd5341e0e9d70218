import type { Browser } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';

/** Opens pages by their routes, or an empty one. Returns the milliseconds until it is there. */
export async function opener(browser: Browser, { address }: Pick<Services, 'address'>) {
  const page = await phone(browser, `${address}?lab=pages`, { isBuilt: true });
  await page.waitForFunction('globalThis.lab');
  return {
    names: await page.evaluate<string[]>('lab.names'),
    open: (name: string) => page.evaluate<number>(`lab.open(${JSON.stringify(name)})`),
    empty: () => page.evaluate<number>('lab.empty()'),
  };
}
