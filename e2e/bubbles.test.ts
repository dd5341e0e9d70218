import { afterAll, beforeAll, expect, test } from 'vitest';
import { PrivateCtrl, tellUser } from '../sandbox/world/private_messages';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

test('a message shows in the hall, and can be answered from there', async () => {
  const { address } = services;
  const woman = await goHome(services, '苏念');
  const man = await phone(browser, `${address}?lab=chat&as=陈默`);
  await text(man, '聊天').tap();
  await type(man.getByLabel('消息', { exact: true }), '今晚来我们房间吗');
  await text(man, '发送').tap();

  await woman.getByRole('button', { name: '陈默：今晚来我们房间吗' }).tap();
  await type(woman.getByLabel('消息', { exact: true }), '好呀');
  await text(woman, '发送').tap();
  await text(man, '好呀').waitFor();
  expect(await woman.getByRole('button', { name: /^陈默：/ }).count()).toBe(0);
});

test('the list of conversations keeps its place when messages come', async () => {
  const { world } = services;
  const woman = world.settle('夏天', 1);
  const men = Array.from({ length: 16 }, (_, i) => world.settle(`阿强${i}`));
  const write = (words: string) => (man: { id: number }) =>
    world.messages.sendPrivate(man.id, woman.id, 'RC:TxtMsg', { content: words });
  men.forEach(write('在吗'));
  const page = await goHome(services, '夏天');
  await page.getByRole('tab', { name: '消息' }).tap();
  const place = () =>
    page.evaluate(() => Math.max(...[...document.querySelectorAll('*')].map(({ scrollTop }) => scrollTop)));
  const lookFor = (nick: string) => text(page, nick).evaluate((element) => element.scrollIntoView());
  await expect.poll(() => lookFor('阿强9').then(place), { timeout: 30_000 }).toBeGreaterThan(200); // all have come
  const before = await place();
  for (const man of men.toReversed()) {
    write(`我是${man.nick}`)(man);
    await text(page, `我是${man.nick}`).waitFor({ state: 'attached' });
    expect([man.nick, await place()]).toEqual([man.nick, before]);
  }
});

test('an approved portrait and a finished task show at once', async () => {
  const { world } = services;
  const page = await goHome(services, '林小鹿');
  const me = world.named('林小鹿');
  if (!me) throw new Error('nobody is called so');
  const tell = (changed_type: number, changed_value: object) =>
    tellUser(world, me.id, PrivateCtrl.UserDataChanged, { changed_type, changed_value });
  const portrait = String(world.named('红娘晓月')?.portrait);
  const picture = page.getByRole('tab', { name: '我的' }).locator(`img[src*="${portrait.split('/').at(-1)}"]`);
  expect(await picture.count()).toBe(0);
  me.portrait = portrait;
  tell(1, { status: 1 });
  await picture.first().waitFor({ state: 'attached' });
  tell(11, { task_type: 1 });
  await text(page, '立即申请').tap();
  await text(page, '申请成为红娘').waitFor();
});
