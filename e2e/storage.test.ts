import type { BrowserContext, Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { phone } from './browser';
import { app, browser, text, type } from './journey';

let context: BrowserContext;
beforeEach(async () => {
  context = await browser.newContext({ hasTouch: true });
  context.setDefaultTimeout(60_000);
  return () => context.close();
});

async function open(name: string): Promise<Page> {
  const page = await context.newPage();
  await page.goto(`${app}?lab=phone&as=${name}`);
  return page;
}

const trial = (page: Page, name: string) => page.getByText(name, { exact: true });

/** What a trial of the lab page has answered. */
async function answerOf(page: Page, name: string): Promise<string | null> {
  const answer = page.getByTestId(name);
  await answer.filter({ hasText: /[^…]/ }).waitFor();
  return answer.textContent();
}

async function tap(page: Page, name: string) {
  await page.bringToFront(); // a hidden window draws once a second
  await trial(page, name).tap();
  return answerOf(page, name);
}

test('two users in one browser have separate storage, which outlives a reload', async () => {
  const [anna, ben] = [await open('anna'), await open('小本')];
  await tap(anna, '记一条');
  expect(await tap(ben, '记一条')).toBe('["第1条"]');
  expect(await tap(anna, '记一条')).toBe('["第1条","第2条"]');
  await anna.reload();
  expect(await tap(anna, '读出来')).toBe('["第1条","第2条",2]');
  expect(await tap(ben, '读出来')).toBe('["第1条",1]');
});

test('a second window of one person takes over, and the first can take it back', async () => {
  const first = await open('carl');
  await tap(first, '记一条');
  const second = await open('carl');
  expect(await tap(second, '记一条')).toBe('["第1条","第2条"]');
  await first.getByText('在此窗口继续').tap();
  expect(await tap(first, '读出来')).toBe('["第1条","第2条",2]');
  await second.getByText('已在另一个窗口打开').waitFor();
});

test('two databases can be opened for the first time at once', async () => {
  const page = await open('emil');
  const names = ['记一条', '应用数据库'];
  for (const name of names) await trial(page, name).dispatchEvent('click'); // faster than a finger
  const answers = await Promise.all(names.map((name) => answerOf(page, name)));
  expect(answers).toEqual(['["第1条"]', expect.stringMatching(/^\d+$/)]);
});

test('a damaged database is created again', async () => {
  const page = await open('dora');
  expect(await tap(page, '应用数据库')).toMatch(/\d+/);
  await page.goto(`${app}elsewhere.html`);
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const folder = await (await root.getDirectoryHandle('as-dora')).getDirectoryHandle('expo-sqlite');
    for await (const file of folder.values()) {
      if (file.kind !== 'file' || (await file.getFile()).size <= 4096) continue;
      const garbage = await file.createWritable({ keepExistingData: true });
      await garbage.write({ type: 'write', position: 4096, data: new Uint8Array(3000).fill(7) }); // overwrites its pages
      await garbage.close();
    }
  });
  await page.goBack();
  expect(await tap(page, '应用数据库')).toMatch(/\d+/);
});

/** As in Safari: there is no folder for databases, and Blobs can't be stored. */
async function openPrivately(query: string) {
  const page = await phone(browser, 'about:blank');
  await page.route('**/own-store.js*', async (route) => {
    const script = await (await route.fetch()).text();
    const refusal = 'StorageManager.prototype.getDirectory = async () => { throw new TypeError() };';
    await route.fulfill({ contentType: 'text/javascript', body: refusal + script });
  });
  await page.addInitScript(() => {
    const { put } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function (value, key) {
      if (value instanceof Blob) throw new DOMException('', 'DataCloneError');
      return put.call(this, value, key);
    };
  });
  await page.goto(`${app}?${query}`);
  return page;
}

test('private windows send and receive words and pictures', async () => {
  const [woman, man] = [await openPrivately('lab=home&as=苏念'), await openPrivately('lab=chat&as=月老书恒')];
  await text(woman, '苏念').tap();
  await text(man, '聊天').tap();
  await type(man.getByLabel('消息', { exact: true }), '看这张');
  await text(man, '发送').tap();
  const choosing = man.waitForEvent('filechooser');
  await man.getByRole('button', { name: '图片', exact: true }).tap();
  await (await choosing).setFiles('assets/icon.png');
  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(woman, '[图片]').tap();
  await text(woman, '看这张').waitFor();
  await woman.getByRole('button', { name: '查看图片' }).waitFor();
});
