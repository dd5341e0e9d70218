/*
 * Opens a ranking over a live room, leads its frame on to a second page, and presses Escape twice.
 * The first press has to bring back the ranking, the second to close the panel, with the room
 * still visible.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

test('a web page over a room goes back page by page, and then closes', async () => {
  const page = await goHome(services, '陈默');
  await text(page, '红娘婉秋').tap();
  await text(page, /^日榜/).tap();
  const panel = page.frameLocator('iframe').last();
  await panel.getByText('第1名').waitFor(); // the app has asked the server for it
  // The frame moves itself by script, which gives it a page to go back to.
  await page
    .frames()
    .find((frame) => frame.url().includes('rank-list'))
    ?.evaluate("location.href = '/sandbox/web/second'");
  await panel.getByText('从这里可以后退。').waitFor();

  await page.keyboard.press('Escape');
  await panel.getByText('第1名').waitFor();
  await page.keyboard.press('Escape');
  await page.getByLabel('关闭网页').waitFor({ state: 'detached' });
  expect(await page.getByTestId('seat-0').isVisible()).toBe(true);
});
