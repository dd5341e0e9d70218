import type { Browser, Locator, Page } from 'playwright-core';
import type { World } from '../sandbox/world/world';
import { phone } from './browser';
import { type } from './finger';
import type { Services } from './journey';
import { appears, touched } from './talk';

/** How much a user has in the app: messages with one person, and people who have written. */
export interface Lot {
  messages: number;
  people: number;
}

/** Sends that many messages to a user who is offline. */
export function fill(world: World, name: string, { messages, people }: Lot) {
  const me = world.settle(name, 1);
  const friend = world.settle(`${name}的朋友`);
  const write = (from: number, content: string) => world.messages.sendPrivate(from, me.id, 'RC:TxtMsg', { content });
  for (let i = 1; i < people; i++) write(world.settle(`${name}${i}`).id, '你好');
  for (let i = 1; i < messages; i++) write(friend.id, `${i}：${'今天天气很好。'.repeat(1 + (i % 5))}`);
  return { name, friend: friend.nick, last: () => write(friend.id, '最后一句') };
}

/**
 * That user on the home page. `open` returns the milliseconds from the tap on a row to its chat, `list` those from the
 * tap on the tab to its first row, after a start.
 */
export async function reader(browser: Browser, { address }: Services, { name, friend, last }: ReturnType<typeof fill>) {
  const home = `${address}?${new URLSearchParams({ lab: 'home', as: name })}`;
  const page = await phone(browser, home, { isBuilt: !process.env.APP_URL });
  const tab = () => page.getByRole('tab', { name: '消息' });
  const start = async () => {
    await page.getByText(name, { exact: true }).tap();
    await tab().waitFor();
    await page.waitForTimeout(4000);
  };
  await start();
  await page.waitForFunction(settled, undefined, { timeout: 600_000, polling: 1000 });
  last();
  await tab().tap();
  const words = page.getByText('最后一句');
  await words.first().waitFor({ timeout: 600_000 });
  await words.nth(1).waitFor({ state: 'hidden' }); // a notice may tell of it, too

  return {
    page,
    async open() {
      const seen = page.evaluate(comesOnTop, '请输入消息...');
      await page.getByText(friend, { exact: true }).first().tap();
      const time = await seen;
      await page.waitForTimeout(300);
      await page.getByLabel('返回').last().tap();
      await page.waitForTimeout(600);
      return time;
    },
    async list() {
      await page.goto(home);
      await start();
      const seen = page.evaluate(comesOnTop, friend);
      await tab().tap();
      return seen;
    },
  };
}

/**
 * Two people in a chat, and two pages that use only the message service. Both functions return the milliseconds from
 * the tap that sends a text to the other's screen.
 */
export async function letters(browser: Browser, { world, address }: Services) {
  const isBuilt = !process.env.APP_URL;
  const open = (lab: string, as: string) =>
    phone(browser, `${address}?${new URLSearchParams({ lab, as })}`, { isBuilt });
  let count = 0;
  const timed = async (from: Page, to: Page, field: Locator, button: Locator) => {
    const words = `第${++count}封。`;
    const seen = to.evaluate(appears, words);
    await type(field, words);
    const sent = from.evaluate(touched);
    await button.tap();
    return (await seen) - (await sent);
  };

  const chat = async (as: string, other: string) => {
    const page = await open('home', as);
    await page.getByText(as, { exact: true }).tap();
    await page.getByRole('tab', { name: '消息' }).tap();
    await page.getByText(other, { exact: true }).filter({ visible: true }).first().tap();
    return page;
  };
  const pair = ['陈默', '林小鹿'].flatMap((name) => world.named(name)?.id ?? []);
  for (const from of pair)
    for (const to of pair.filter((id) => id !== from)) {
      world.unhidden.set(from, to);
      world.messages.sendPrivate(from, to, 'RC:TxtMsg', { content: '你好' });
    }
  const [writer, receiver] = [await chat('陈默', '林小鹿'), await chat('林小鹿', '陈默')];
  const bare = async (as: string, other: string) => {
    const page = await open('im', as);
    await page.getByText(other, { exact: true }).first().tap();
    return page;
  };
  const [plainWriter, plainReceiver] = [await bare('许知意', '江一舟'), await bare('江一舟', '许知意')];
  return {
    say: () => timed(writer, receiver, writer.getByLabel('消息').last(), writer.getByText('发送', { exact: true })),
    sayPlainly: () =>
      timed(plainWriter, plainReceiver, plainWriter.getByTestId('draft'), plainWriter.getByTestId('send')),
  };
}

/** The numbers on the tabs have rested for a while: all messages have come. */
const settled = () => {
  const lab = globalThis as { last?: string; same?: number };
  const now = document.querySelector('[role="tablist"]')?.textContent ?? '';
  lab.same = now === lab.last ? (lab.same ?? 0) + 1 : 0;
  lab.last = now;
  return lab.same > 5;
};

/** The milliseconds from the next touch until the words are there, also as a placeholder. */
const comesOnTop = (words: string) =>
  new Promise<number>((done) => {
    let begin = Number.POSITIVE_INFINITY;
    addEventListener('touchend', ({ timeStamp }) => (begin = timeStamp), { once: true, capture: true });
    const look = () => {
      // Not the frame's own time: it lies before the work that was done for the frame.
      const now = performance.now();
      const isThere =
        document.body.textContent?.includes(words) || !!document.querySelector(`[placeholder="${words}"]`);
      if (isThere && now > begin) done(now - begin);
      else requestAnimationFrame(look);
    };
    look();
  });
