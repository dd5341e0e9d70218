import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { startServices } from '../sandbox/services';
import { launch, phone } from './browser';

export { type } from './finger';

/** Where the app is: `npm test` serves it as exported, `npm start` from its sources. */
export const app = process.env.APP_URL ?? 'http://localhost:8080/';

/** The browser of a test file, there from its first hook to its last. */
export let browser: Browser;
beforeAll(async () => {
  browser = await launch();
});
afterAll(() => browser?.close());

export type Services = Awaited<ReturnType<typeof startServices>>;

/** Servers of a test's own around the same app, which can be changed, stopped and started. Rooms prompt nobody there. */
export async function serveApp(port = 0): Promise<Services> {
  const services = await startServices({ port, bundler: Number(new URL(app).port) });
  const key = 'live_room_guide_config';
  services.world.config.set(key, { key, onoff: 0 });
  return services;
}

/** The words on top, where a page below shows the same. */
export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).last();

/** Somebody's phone, with the home page open. */
export async function goHome({ address }: Services, name: string): Promise<Page> {
  const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: name })}`);
  await text(page, name).tap();
  return page;
}
