import type { Browser, Page } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';
import { fling } from './lists';
import { touched } from './talk';

async function goHome(browser: Browser, { address }: Pick<Services, 'address'>) {
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await tab(page, '我的').waitFor();
  return page;
}

const tab = (page: Page, name: string) => page.getByRole('tablist', { name: '首页' }).getByRole('tab', { name });

/** A user who scrolls through `count` rooms, and through as many people nearby. */
export async function stroller(browser: Browser, services: Services, count: number) {
  const { world } = services;
  for (let i = 0; i < count; i++) {
    world.rooms.open(world.settle(`红娘${i}`, 2, 1).id, 'LIVE', {});
    world.settle(`邻居${i}`);
  }
  const page = await goHome(browser, services);
  return {
    rooms: () => fling(page),
    people: async () => {
      await tab(page, '暖柚').tap();
      return fling(page);
    },
  };
}

/** A user who has opened all tabs. Each run returns the milliseconds from a tap on a tab to its content. */
export async function tabs(browser: Browser, services: Services) {
  const page = await goHome(browser, services);
  const contents = { 消息: '系统消息', 我的: '钱包' };
  const open = async (name: keyof typeof contents) => {
    const shown = page.evaluate(comesIntoSight, contents[name]);
    const tapped = page.evaluate(touched);
    await tab(page, name).tap();
    return (await shown) - (await tapped);
  };
  for (const name of ['消息', '我的', '消息']) {
    await tab(page, name).tap();
    await page.waitForTimeout(3000); // what comes up once is there, and closes with the next tap
  }
  return async () => Math.max(await open('我的'), await open('消息'));
}

const comesIntoSight = (words: string) =>
  new Promise<number>((done, fail) => {
    const begin = performance.now();
    const isSeen = (element: Element) => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    };
    const look = () => {
      const found = document.evaluate(`//*[text()="${words}"]`, document, null, XPathResult.ORDERED_NODE_SNAPSHOT_TYPE);
      for (let i = 0; i < found.snapshotLength; i++)
        if (isSeen(found.snapshotItem(i) as Element)) return done(performance.timeOrigin + performance.now());
      if (performance.now() > begin + 20_000) fail(new Error(`${words} never came into sight`));
      else requestAnimationFrame(look);
    };
    look();
  });
