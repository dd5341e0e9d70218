import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, type } from './journey';

const [anna, ben, room] = [100021, 100023, '880001'];

let services: Services;
let annas: Page;
let bens: Page;

beforeAll(async () => {
  services = await serveApp();
  annas = await enter('苏念');
  bens = await enter('陈默');
});

afterAll(() => services.server.close());

const addressOf = (name: string) => `${services.address}?lab=im&as=${encodeURIComponent(name)}`;

async function enter(name: string) {
  const page = await phone(browser, addressOf(name));
  await connected(page);
  return page;
}

const connected = (page: Page) => page.getByText('已连接').waitFor();

async function say(page: Page, text: string) {
  await type(page.getByTestId('draft'), text);
  await page.getByTestId('send').tap();
}

/** The newest stand first in the page, and lowest on the screen. */
const words = async (page: Page) => (await page.getByTestId('message').allInnerTexts()).reverse();
const reads = (page: Page, texts: string[]) => expect.poll(() => words(page)).toEqual(texts);

test('an offline user gets the messages in order and unread, also after a reload', async () => {
  await bens.goto('about:blank');
  await annas.getByText('陈默').first().tap();
  for (const text of ['在吗', '今晚有空吗', '我在茶馆等你']) await say(annas, text);
  await expect.poll(() => annas.getByText('送达').count()).toBe(3);

  await bens.goto(addressOf('陈默'));
  const unread = bens.getByTestId(`unread ${anna}`);
  await expect.poll(() => unread.innerText()).toBe('3');
  await bens.reload();
  await expect.poll(() => unread.innerText()).toBe('3');
  await bens.getByTestId(`conversation ${anna}`).tap();
  await reads(bens, ['在吗', '今晚有空吗', '我在茶馆等你']);
  await expect.poll(() => annas.getByText('已读').count()).toBe(3);
});

test('a malformed message costs only itself', async () => {
  for (const content of ['{', 'null', '{"content": {}}'])
    services.world.messages.say(1, String(ben), anna, 'RC:TxtMsg', content);
  await say(annas, '看到了吗');
  await reads(bens, ['在吗', '今晚有空吗', '我在茶馆等你', '看到了吗']);
});

test('after a break of the server both reconnect, and no message is lost', async () => {
  const { port } = services;
  const memory = services.world.remember();
  await services.server.close();
  await say(annas, '断网了？');
  await say(bens, '我这边也是');
  services = await serveApp(port);
  services.world.recall(memory);
  await expect.poll(() => words(annas)).toContain('我这边也是');
  await expect.poll(() => words(bens)).toContain('断网了？');
});

test('a chat room shows its last messages, and stays smooth with many new ones', async () => {
  await annas.getByTestId('back').tap();
  for (let i = 1; i <= 60; i++) services.world.messages.sendRoom(room, ben, 'RC:TxtMsg', { content: `第${i}条` });
  await annas.getByText('西湖晚风聊天室').tap();
  await expect.poll(() => words(annas)).toContain('第60条');

  const usual = await longestPause(annas);
  const longest = longestPause(annas);
  for (let i = 1; i <= 500; i++) services.world.messages.sendRoom(room, ben, 'RC:TxtMsg', { content: `浪花${i}` });
  await expect.poll(() => words(annas)).toContain('浪花500');
  expect(await longest).toBeLessThan(Math.max(250, 10 * usual)); // a busy machine makes every pause longer
});

/** Milliseconds between two frames, at worst, within three seconds. */
const longestPause = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((done) => {
        let [last, pause] = [performance.now(), 0];
        const end = last + 3000;
        const look = (now: number) => {
          pause = Math.max(pause, now - last);
          last = now;
          if (now < end) requestAnimationFrame(look);
          else done(pause);
        };
        requestAnimationFrame(look);
      }),
  );
