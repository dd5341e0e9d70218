import { setTimeout as wait } from 'node:timers/promises';
import type { Browser } from 'playwright-core';
import { auctionOf, bid } from '../sandbox/world/auctions';
import { phone } from './browser';
import { framesOf, perform } from './crowd';
import type { Services } from './journey';

/** Bids a second. Each takes the lead. */
const RATE = 50;
const SECONDS = 10;
/** Higher than the other numbers in the ranking. */
const FIRST = 1000;

/**
 * People outbid each other in a wish auction. Gives the frames a second without and with them, and how many
 * milliseconds the bid in the lead was behind at most.
 */
export async function bids(browser: Browser, { world, address }: Services) {
  const [room, ...others] = [...world.rooms.all('ROOMPLAY'), ...world.rooms.all('LIVE', 'SEVENFRIEND', 'VOICE')];
  if (!room) throw new Error('There is no wish auction');
  for (const { id } of others) world.rooms.close(id);
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await page.getByText(room.name, { exact: true }).tap();
  await page.getByText('出价', { exact: true }).waitFor(); // the auction is there
  await wait(8000);

  const bidders = [...'甲乙丙丁戊己庚辛'].map((name) => world.settle(name, 1).id);
  const told: number[] = [];
  const acts = Array.from({ length: SECONDS * RATE }, (_, n) => () => {
    const uid = bidders[n % bidders.length] ?? 0;
    bid(world, room, uid, FIRST + n - (auctionOf(room).bids.get(uid) ?? 0));
    told[n] = Date.now();
  });

  const idle = await framesOf(page, SECONDS / 2);
  const watched = page.evaluate(watchLead, SECONDS * 1000 + 1000);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts, RATE)]);
  const behind = (await watched)
    .filter(([, lead]) => lead >= FIRST)
    .map(([time, lead]) => time - (told[lead - FIRST + 1] ?? time));
  await page.context().close();
  return { idle, busy, behind: behind.length ? Math.max(...behind) : Number.POSITIVE_INFINITY };
}

/** Records the highest number in the ranking every 50 ms. */
function watchLead(ms: number) {
  const rank = document.querySelector<HTMLElement>('[data-testid="auction-rank"]');
  const seen: [time: number, lead: number][] = [];
  return new Promise<typeof seen>((done) => {
    const timer = setInterval(() => {
      seen.push([Date.now(), Math.max(0, ...(rank?.textContent?.match(/\d{4}/g) ?? []).map(Number))]);
    }, 50);
    setTimeout(() => {
      clearInterval(timer);
      done(seen);
    }, ms);
  });
}
