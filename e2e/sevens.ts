import { setTimeout as wait } from 'node:timers/promises';
import type { Browser } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { phone } from './browser';
import { framesOf } from './crowd';
import type { Services } from './journey';
import { card, watchPictures } from './visits';

const SEATS = 7;
const SECONDS = 10;

/** A user who enters a room with seven taken seats from the hall. */
export async function sevenSeats(browser: Browser, { world, address }: Services) {
  const [room, ...others] = [...world.rooms.all('SEVENFRIEND'), ...world.rooms.all('LIVE', 'VOICE', 'ANGEL')];
  if (!room) throw new Error('There is no room with seven seats');
  for (const { id } of others) world.rooms.close(id);
  for (const person of world.guests)
    if (room.seats.size < SEATS && person.nick !== '陈默' && !world.rooms.with(person.id))
      world.rooms.sit(room, person);
  fillStage(world);
  const host = world.people.get(room.owner)?.nick;
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();

  /** Returns the milliseconds from the tap on the card until all pictures are there. */
  const visit = async () => {
    await card(page, host).waitFor();
    await page.evaluate(watchPictures, SEATS);
    await card(page, host).tap();
    return (await page.evaluate('firstPicture')) as number;
  };
  const leave = async () => {
    await page.getByLabel('离开直播间').tap();
    await page.getByTestId('seat-0').waitFor({ state: 'detached' });
    await page.waitForTimeout(400); // the hall has come to rest
  };

  /** The frames a second of the room, and of a page that shows the same streams and nothing else. */
  const frames = async () => {
    await visit();
    await wait(5000);
    const busy = await framesOf(page, SECONDS);
    await leave();
    const bare = await phone(browser, `${address}?lab=stream_bench`, { isBuilt: true });
    await bare.waitForFunction('globalThis.lab');
    await bare.evaluate(`lab.watch(${JSON.stringify(room.id)})`);
    await wait(5000);
    const idle = await framesOf(bare, SECONDS);
    await bare.context().close();
    return { idle, busy };
  };

  const enter = async () => {
    const time = await visit();
    await leave();
    return time;
  };
  return { enter, frames };
}
