import type { Browser } from 'playwright-core';
import { curious } from './cards';
import { far } from './far';
import type { Services } from './journey';
import { listener } from './moments';
import { admirer } from './profiles';
import { returning, sights } from './start';
import { talk } from './talk';
import { visitor } from './visits';

/** Milliseconds that an answer takes over the slow line. */
const ROUND = 500;
const RUNS = 7;

/**
 * Counts the answers that the app awaits one after another on its most used ways. That hardly depends on the machine.
 * `serve` starts new servers.
 */
export async function printRounds(browser: Browser, serve: () => Promise<Services>) {
  const trip = { ms: 0 };
  const distant = async () => {
    const services = await serve();
    return { ...services, address: await far(services.port, trip) };
  };
  /** Takes the quickest runs, as other work of the machine only adds time. Closes the windows afterwards. */
  const count = async (run: () => Promise<number[]>) => {
    const quickest: [near: number[], away: number[]] = [[], []];
    for (let i = 0; i <= RUNS; i++) {
      for (const [place, times] of quickest.entries()) {
        trip.ms = place * ROUND;
        for (const [sight, time] of (await run()).entries())
          if (i > 0) times[sight] = Math.min(time, times[sight] ?? time); // the first run only warms up
      }
    }
    trip.ms = 0;
    for (const window of browser.contexts()) await window.close();
    const [near, away] = quickest;
    return away.map((time, sight) => ((time - (near[sight] ?? 0)) / ROUND).toFixed(1));
  };

  const start = await count(await returning(browser, await distant()));
  console.log(
    `Answers awaited from the app's name to: ${sights.map((sight, i) => `${sight} ${start[i]}`).join(', ')} ` +
      '(aim: 1, 2, 3)',
  );
  const { visit } = await visitor(browser, await distant());
  console.log(`… from a card to the moving picture: ${await count(async () => [await visit()])} (aim: at most 3)`);
  const { look, read } = await curious(browser, await distant());
  const [card, messages] = await count(async () => [await look(), await read()]);
  console.log(
    `… in a room, from the host's name to her card: ${card}, from "消息" to the conversations: ${messages} (aim: 0)`,
  );
  const listen = await listener(browser, await distant());
  console.log(`… from a moment to the comments on it: ${await count(async () => [await listen()])} (aim: 1)`);
  const admire = await admirer(browser, await distant());
  console.log(`… from a face to the head of a profile: ${await count(async () => [await admire()])} (aim: 0)`);
  const say = await talk(browser, await distant());
  console.log(`… from "发送" to the other's screen: ${await count(async () => [await say()])} (aim: 2)`);
}
