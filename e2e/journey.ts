import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { startServices } from '../sandbox/services';
import { launch } from './browser';

/** Where the app is: `npm test` serves it as exported, `npm start` from its sources. */
export const app = process.env.APP_URL ?? 'http://localhost:8080/';

/** The browser of a test file, there from its first hook to its last. */
export let browser: Browser;
beforeAll(async () => {
  browser = await launch();
});
afterAll(() => browser?.close());

export type Services = Awaited<ReturnType<typeof startServices>>;

/** Servers of a test's own around the same app, which can be changed, stopped and started. */
export const serveApp = (port = 0): Promise<Services> => startServices({ port, bundler: Number(new URL(app).port) });

/** The words on top, where a page below shows the same. */
export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).last();
