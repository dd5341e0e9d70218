import { basename } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { launch, phone } from './browser';
import { ownServices, type Services } from './services';

export { type } from './finger';
export type { Services } from './services';

/** The address of the app: `npm test` serves an export, `npm start` the sources. */
export const app = process.env.APP_URL ?? 'http://localhost:8080/';

/** The browser of a test file. */
export let browser: Browser;
beforeAll(async () => {
  browser = await launch();
});
afterAll(() => browser?.close());

/** Screenshots of all phones after a failed test. */
afterEach(async ({ task }) => {
  if (task.result?.state !== 'fail') return;
  const name = `${basename(task.file.name, '.test.ts')}_${task.name.replace(/\W+/g, '_').slice(0, 40)}`;
  const pages = browser.contexts().flatMap((context) => context.pages());
  const shot = (page: Page, i: number) =>
    page.screenshot({ path: `node_modules/.cache/failed/${name}-${i + 1}.png`, timeout: 10_000 });
  await Promise.allSettled(pages.map(shot));
});

/** Own servers for a test, which serve the same app. */
export const serveApp = (port = 0) => ownServices({ port, bundler: Number(new URL(app).port) });

/** The words on the topmost page that shows them. */
export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).last();

/** A phone on which this user has the home page open. */
export async function goHome({ address }: Services, name: string): Promise<Page> {
  const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: name })}`);
  await text(page, name).tap();
  return page;
}
