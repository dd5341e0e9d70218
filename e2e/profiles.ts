import type { Browser } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';
import { appears, touched } from './talk';

const HOST = { name: '红娘晓月', head: '暖柚号：100001' };

/**
 * A reader of moments. Each run returns the milliseconds from a tap on an author's portrait to the head of the profile.
 */
export const admirer = (browser: Browser, services: Services) => opener(browser, services, HOST.head);

/** The same up to the number of moments, for an author who has written `count`. */
export function admirerOfWriter(browser: Browser, services: Services, count: number) {
  const { moments, people } = services.world;
  const host = [...people.values()].find(({ nick }) => nick === HOST.name);
  if (!host) throw new Error('There is no host');
  const own = moments.list(({ uid }) => uid === host.id);
  for (const { id } of own.slice(count)) moments.remove(id);
  for (let i = own.length; i < count; i++) moments.publish(host, { text: `第${i}对牵手成功`, location: '', time: 0 });
  return opener(browser, services, `动态 ${count > 99 ? '99+' : count}`);
}

async function opener(browser: Browser, { address }: Services, mark: string) {
  const query = new URLSearchParams({ lab: 'moments', as: '陈默' });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText('杭州', { exact: true }).tap();
  const face = page.getByLabel(HOST.name, { exact: true }).first();
  await face.waitFor();

  return async () => {
    const shown = page.evaluate(appears, mark);
    const tapped = page.evaluate(touched);
    await face.tap();
    const time = (await shown) - (await tapped);
    await page.getByLabel('返回').last().tap();
    await page.getByText(mark).waitFor({ state: 'detached' });
    return time;
  };
}
