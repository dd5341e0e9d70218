import type { Browser, Page } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { phone } from './browser';
import type { Services } from './journey';
import { countTimers, type Open, openIn } from './leftovers';

/**
 * A user who enters one live room after the other from the hall. Other rooms are closed, so that these stay in sight.
 */
export async function visitor(browser: Browser, { world, address }: Services) {
  for (const { id, kind, seats } of world.rooms.all()) if (kind !== 'LIVE' || seats.size < 2) world.rooms.close(id);
  fillStage(world);
  const hosts = world.rooms.all('LIVE').map(({ owner }) => world.people.get(owner)?.nick ?? '');
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await card(page, hosts[0]).waitFor();
  let visits = 0;

  /** Returns the milliseconds from the tap on a card to the first picture of its host. */
  const visit = async () => {
    await page.evaluate(watchPictures, 1);
    await card(page, hosts[visits++ % 4]).tap();
    const time = await page.evaluate('firstPicture');
    await page.getByLabel('离开直播间').tap();
    await page.getByTestId('seat-0').waitFor({ state: 'detached' });
    await page.waitForTimeout(400); // the hall has come to rest
    return time as number;
  };
  return { page, visit };
}

/** A room's card in the hall, by its host. */
export const card = (page: Page, host = '') => page.getByText(host, { exact: true }).filter({ visible: true }).first();

/** Called before the tap. Measures from the end of the touch until the first `seats` seats all show a picture. */
export function watchPictures(seats = 1) {
  let begin = 0;
  addEventListener('touchend', ({ timeStamp }) => (begin = timeStamp), { once: true, capture: true });
  const drawnOn = (seat: number) =>
    new Promise<number>((done) => {
      const look = () => {
        const video = document.querySelector<HTMLVideoElement>(`[data-testid="seat-${seat}"] video`);
        if (video) video.requestVideoFrameCallback(done);
        else requestAnimationFrame(look);
      };
      look();
    });
  const all = Promise.all(Array.from({ length: seats }, (_, seat) => drawnOn(seat)));
  Object.assign(globalThis, { firstPicture: all.then((times) => Math.max(...times) - begin) });
}

/** Visits rooms twice as often as `times`, and compares what is open, and the memory, after each half. */
export async function leftovers({ page, visit }: Awaited<ReturnType<typeof visitor>>, times: number) {
  const wander = async () => {
    for (let i = 0; i < times; i++) await visit();
    const looks: Open[] = [];
    for (let look = 0; look < 3; look++) {
      await page.waitForTimeout(3000); // the hall itself is busy now and then
      looks.push(await openIn(page));
    }
    const least = (name: string) => Math.min(...looks.map((look) => look[name] ?? 0));
    return Object.fromEntries(Object.keys(looks[0] ?? {}).map((name) => [name, least(name)]));
  };
  await countTimers(page);
  const { kilobytes: before = 0, ...open } = await wander(); // the app's caches are full by then
  const { kilobytes: after = 0, ...still } = await wander();
  const more = Object.entries(still).map(([name, count]) => `${count - (open[name] ?? 0)} ${name}`);
  return { more: more.join(', '), memory: after / before };
}
