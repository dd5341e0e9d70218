import type { Browser, Page } from 'playwright-core';
import { phone } from './browser';
import type { Services } from './journey';

/** How much somebody has in his app: messages with one person, and people who have written. */
export interface Lot {
  messages: number;
  people: number;
}

/**
 * Somebody with a chat and a list of these lengths, on his home page. `open` gives the milliseconds from the tap on a row
 * to the newest words of its chat, `list` those from the tap on the tab to its first row, after a start.
 */
export async function reader(browser: Browser, { world, address }: Services, name: string, lot: Lot) {
  const me = world.settle(name, 1);
  const friend = world.settle(`${name}的朋友`);
  for (let i = 1; i < lot.people; i++)
    world.messages.say(1, String(me.id), world.settle(`${name}${i}`).id, 'RC:TxtMsg', { content: '你好' });
  for (let i = 1; i < lot.messages; i++)
    world.messages.say(1, String(me.id), friend.id, 'RC:TxtMsg', {
      content: `${i}：${'今天天气很好。'.repeat(1 + (i % 5))}`,
    });

  const address_ = `${address}?${new URLSearchParams({ lab: 'home', as: name })}`;
  const page = await phone(browser, address_, { isBuilt: !process.env.APP_URL });
  const tab = () => page.getByRole('tab', { name: '消息' });
  const start = async () => {
    await page.getByText(name, { exact: true }).tap();
    await tab().waitFor();
    await page.waitForTimeout(4000);
  };
  await start();
  await page.waitForFunction(settled, undefined, { timeout: 600_000, polling: 1000 });
  world.messages.say(1, String(me.id), friend.id, 'RC:TxtMsg', { content: '最后一句' });
  await tab().tap();
  await page.getByText('最后一句').waitFor({ timeout: 600_000 });

  return {
    page,
    async open() {
      const seen = page.evaluate(appears, '请输入消息...');
      await page.getByText(friend.nick, { exact: true }).first().tap();
      const time = await seen;
      await page.waitForTimeout(300);
      await page.getByLabel('返回').last().tap();
      await page.waitForTimeout(600);
      return time;
    },
    async list() {
      await page.goto(address_);
      await start();
      const seen = page.evaluate(appears, friend.nick);
      await tab().tap();
      return seen;
    },
  };
}

export const closeAll = (pages: Page[]) => Promise.all(pages.map((page) => page.context().close()));

/** No number has changed on the tab for a while: all has come. */
const settled = () => {
  const lab = globalThis as { last?: string; same?: number };
  const now = document.querySelector('[role="tablist"]')?.textContent ?? '';
  lab.same = now === lab.last ? (lab.same ?? 0) + 1 : 0;
  lab.last = now;
  return lab.same > 5;
};

/** From the next touch until the words are on top, and the last message with them. */
const appears = (words: string) =>
  new Promise<number>((done) => {
    let begin = Number.POSITIVE_INFINITY;
    addEventListener('touchend', ({ timeStamp }) => (begin = timeStamp), { once: true, capture: true });
    const look = (now: number) => {
      const isThere =
        document.body.textContent?.includes(words) || !!document.querySelector(`[placeholder="${words}"]`);
      if (isThere && now > begin) done(now - begin);
      else requestAnimationFrame(look);
    };
    look(0);
  });
