import type { Browser } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { phone } from './browser';
import type { Services } from './journey';
import { card } from './visits';

const GIFTS = 300;

/**
 * A viewer in a live room with many gifts. Each run returns the milliseconds from the tap on "礼物" to a panel at rest.
 */
export async function giver(browser: Browser, { world, address }: Services) {
  fillStage(world);
  world.giftShop.count = GIFTS;
  const [room] = world.rooms.all('LIVE');
  const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: '陈默' })}`, {
    isBuilt: true,
  });
  await page.getByText('陈默', { exact: true }).tap();
  await card(page, world.people.get(room?.owner ?? 0)?.nick).tap();
  await page.waitForTimeout(5000);

  return async () => {
    const standing = page.evaluate(stands);
    await page.getByLabel('礼物', { exact: true }).tap();
    const time = await standing;
    await page.getByLabel('收起礼物').tap({ position: { x: 180, y: 60 } });
    await page.getByRole('dialog', { name: '礼物' }).waitFor({ state: 'detached' });
    return time;
  };
}

/** Waits until the panel shows its first gifts and has come to rest. */
const stands = () =>
  new Promise<number>((done) => {
    // The time at which the app gets the tap: without a graphics chip a browser delivers it late.
    let begin = Number.POSITIVE_INFINITY;
    addEventListener('click', () => (begin = performance.now()), { once: true, capture: true });
    const look = () => {
      const panel = document.querySelector('[role="dialog"][aria-label="礼物"]');
      const gifts = [...(panel?.querySelectorAll<HTMLImageElement>('[aria-label$="钻"] img') ?? [])];
      const isThere = gifts.length >= 8 && gifts.slice(0, 8).every(({ complete }) => complete);
      if (panel && isThere && panel.getBoundingClientRect().bottom < innerHeight + 1) done(performance.now() - begin);
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
