import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp } from './journey';

let services: Services;
let host: Page;
let guest: Page;
let viewer: Page;

beforeAll(async () => {
  services = await serveApp();
  [host, guest, viewer] = await Promise.all([enter('苏念'), enter('陈默'), enter('夏初见')]);
});

afterAll(() => services.server.close());

async function enter(name: string): Promise<Page> {
  const page = await phone(browser, `${services.address}?lab=stream&as=${encodeURIComponent(name)}`);
  await page.getByText('人在场').waitFor();
  return page;
}

const seat = (page: Page, name: string) => page.getByTestId(`seat-${name}`);

/** How many different pictures of a user the page shows within a second. */
const pictures = (page: Page, name: string) =>
  seat(page, name)
    .locator('video')
    .evaluate(async (video: HTMLVideoElement) => {
      const canvas = document.createElement('canvas');
      const seen = new Set<string>();
      for (let look = 0; look < 10; look++) {
        canvas.getContext('2d')?.drawImage(video, 0, 0, 90, 120);
        seen.add(canvas.toDataURL());
        await new Promise((next) => setTimeout(next, 100));
      }
      return video.videoWidth && seen.size;
    });

const speaks = (page: Page, name: string) => seat(page, name).getByTestId('speaks').count();

async function seenAndHeard(page: Page, name: string) {
  await expect.poll(() => pictures(page, name)).toBeGreaterThan(1);
  await expect.poll(() => speaks(page, name), { interval: 100 }).toBe(1);
}

const eachSeesTheOther = () =>
  Promise.all([
    seenAndHeard(host, '陈默'),
    seenAndHeard(guest, '苏念'),
    seenAndHeard(viewer, '苏念'),
    seenAndHeard(viewer, '陈默'),
  ]);

test('two people on the mic see and hear each other, and a third watches', async () => {
  await host.getByLabel('上麦').tap();
  await guest.getByLabel('上麦').tap();
  await eachSeesTheOther();
  await guest.getByLabel('心情').tap();
  await seat(viewer, '陈默').getByText('有点困').waitFor();
});

test('a hidden window still hears the room, but gets no pictures', async () => {
  const turnTo = (state: 'hidden' | 'visible') =>
    viewer.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  await turnTo('hidden');
  await expect.poll(() => pictures(viewer, '苏念')).toBe(1);
  await expect.poll(() => speaks(viewer, '苏念'), { interval: 100 }).toBe(1);
  await seenAndHeard(guest, '苏念');
  await turnTo('visible');
  await seenAndHeard(viewer, '苏念');
});

test('a broken peer connection is opened again', async () => {
  services.world.faults.order({ at: 'stream', action: 'cutPeers', user: '100021' });
  await eachSeesTheOther();
});

test('after a restart of the server all users are back without a reload', async () => {
  const { port } = services;
  await services.server.close();
  await expect.poll(() => viewer.getByText('tempBroken').count()).toBe(1);
  services = await serveApp(port);
  await expect.poll(() => services.world.streaming.usersOf('lab').length).toBe(3);
  await eachSeesTheOther();
  await guest.getByLabel('心情').tap();
  await seat(viewer, '陈默').getByText('想唱歌').waitFor();
});

test("a killed window's stream ends for the others", async () => {
  services.world.streaming.grace = 0;
  await guest.context().close();
  await seat(viewer, '陈默').waitFor({ state: 'detached' });
  await seenAndHeard(viewer, '苏念');
});
