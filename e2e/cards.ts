import type { Browser, Locator } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { BETWEEN_TAPS, phone } from './browser';
import type { Services } from './journey';
import { appears, touched } from './talk';
import { card } from './visits';

/**
 * A viewer in a room. `look` returns the milliseconds from a tap on the host to the host's card, `read` those from the
 * messages' button to the conversations.
 */
export async function curious(browser: Browser, { world, address }: Pick<Services, 'world' | 'address'>) {
  fillStage(world);
  world.config.set('auto_invite', { key: 'auto_invite', onoff: 0 }); // it would lie over what is measured
  const host = world.people.get(world.rooms.all('LIVE')[0]?.owner ?? 0);
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await card(page, host?.nick).tap();
  await page.getByLabel('聊天内容').waitFor();
  await page.locator('video').first().waitFor(); // the host's card opens once the host is on the mic

  const timed = async (words: string, open: Locator) => {
    await page.waitForTimeout(BETWEEN_TAPS);
    const shown = page.evaluate(appears, words);
    const tapped = page.evaluate(touched);
    await open.tap();
    const time = (await shown) - (await tapped);
    const sheet = page.getByRole('dialog');
    await sheet.waitFor();
    await page.waitForTimeout(BETWEEN_TAPS); // it has come to rest
    await page.touchscreen.tap(187, 150); // beside it
    await sheet.waitFor({ state: 'detached' });
    return time;
  };
  return {
    look: () => timed(`暖柚号：${host?.id}`, page.getByText(String(host?.id), { exact: true })),
    read: () => timed('系统消息', page.getByRole('button', { name: '消息', exact: true })),
  };
}
