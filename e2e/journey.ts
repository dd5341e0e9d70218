import { basename } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { launch, phone } from './browser';
import { ownServices, type Services } from './services';

export { type } from './finger';
export type { Services } from './services';

/** Where the app is: `npm test` serves it as exported, `npm start` from its sources. */
export const app = process.env.APP_URL ?? 'http://localhost:8080/';

/** The browser of a test file, there from its first hook to its last. */
export let browser: Browser;
beforeAll(async () => {
  browser = await launch();
});
afterAll(() => browser?.close());

/** Pictures of all phones, when a test has failed. */
afterEach(async ({ task }) => {
  if (task.result?.state !== 'fail') return;
  const name = `${basename(task.file.name, '.test.ts')}_${task.name.replace(/\W+/g, '_').slice(0, 40)}`;
  const pages = browser.contexts().flatMap((context) => context.pages());
  const shot = (page: Page, i: number) =>
    page.screenshot({ path: `node_modules/.cache/failed/${name}-${i + 1}.png`, timeout: 10_000 });
  await Promise.allSettled(pages.map(shot));
});

/** Servers of a test's own around the same app. */
export const serveApp = (port = 0) => ownServices({ port, bundler: Number(new URL(app).port) });

/** The words on top, where a page below shows the same. */
export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).last();

/** Somebody's phone, with the home page open. */
export async function goHome({ address }: Services, name: string): Promise<Page> {
  const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: name })}`);
  await text(page, name).tap();
  return page;
}
