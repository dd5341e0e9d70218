/*
 * Brings two strangers together by random matching and lets them write until their profiles
 * unlock. The woman waits on the home page, while the man starts on the matching page. Most
 * messages are reported to the world directly; only the first and the last go through the pages.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

test('two strangers are matched once, and their profiles unlock when both have written enough', async () => {
  const { world, address } = services;
  const woman = await goHome(services, '苏念');
  // `goHome` takes no link, so his address is put together here.
  const query = { lab: 'home', as: '陈默', link: 'quelvar://com.tesmar.morva/match_page' };
  const man = await phone(browser, `${address}?${new URLSearchParams(query)}`);
  await text(man, '陈默').tap();
  const [him, her] = ['陈默', '苏念'].map(
    (name) => [...world.people.values()].find(({ nick }) => nick === name)?.id ?? 0,
  );
  // She must be in the pool before he asks for a match.
  await expect.poll(() => world.matches.pool.has(her ?? 0)).toBe(true);

  await text(man, '随机匹配').tap();
  await text(woman, '立即私信').tap();
  await text(man, '立即聊天').tap();
  await man.getByText('选择一句话，给她打个招呼吧！').waitFor();
  await man.getByText('？').last().tap();
  await text(woman, '进度5%').waitFor();
  expect(world.matches.of(him ?? 0)).toHaveLength(1);
  await woman.getByLabel('陈默').tap({ force: true }); // his profile doesn't open yet

  // One message made 5%, so 20 are needed: his first, these 18 and her last one, ten from each.
  for (let i = 0; i < 9; i++) {
    world.matches.onMessage(him ?? 0, her ?? 0);
    world.matches.onMessage(her ?? 0, him ?? 0);
  }
  await type(woman.getByLabel('消息'), '最后一句');
  await text(woman, '发送').tap();
  await text(man, '恭喜解锁成功').waitFor();
  await text(woman, '查看他的资料').tap();
  await woman.getByLabel('更多').waitFor();
});
