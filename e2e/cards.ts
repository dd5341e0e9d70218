import type { Browser } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { phone } from './browser';
import type { Services } from './journey';
import { appears, GUARDED, touched } from './talk';
import { card } from './visits';

/** Somebody in a room. Each call gives the milliseconds from a tap on the host to his card. */
export async function curious(browser: Browser, { world, address }: Pick<Services, 'world' | 'address'>) {
  fillStage(world);
  const host = world.people.get(world.rooms.all('LIVE')[0]?.owner ?? 0);
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await card(page, host?.nick).tap();
  await page.getByLabel('聊天内容').waitFor();

  return async () => {
    await page.waitForTimeout(GUARDED);
    const shown = page.evaluate(appears, `暖柚号：${host?.id}`);
    const tapped = page.evaluate(touched);
    await page.getByText(String(host?.id), { exact: true }).tap();
    const time = (await shown) - (await tapped);
    await page.getByText('送礼物', { exact: true }).waitFor();
    await page.touchscreen.tap(187, 200); // beside it
    await page.getByText('送礼物', { exact: true }).waitFor({ state: 'detached' });
    return time;
  };
}
