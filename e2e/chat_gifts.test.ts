import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

test('he gives her a rose in their chat, and she gives one back', async () => {
  const { world, address } = services;
  const diamonds = () => world.money.of(world.named('陈默')?.id ?? 0, 'diamond').num;
  const before = diamonds();
  const woman = await goHome(services, '苏念');
  const man = await phone(browser, `${address}?lab=chat&as=陈默`);
  await text(man, '聊天').tap();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  const rose = man.getByRole('button', { name: '玫瑰 10钻' }).first();
  const { x, y } = (await rose.boundingBox()) ?? expect.fail();
  await rose.tap();
  await text(man, '送给 苏念').waitFor();
  expect(diamonds()).toBe(before - 10);

  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(woman, /送了一个礼物|恋爱段位升级/).tap();
  const left = () => world.money.of(world.named('苏念')?.id ?? 0, 'diamond').num;
  const had = left();
  // His second tap was still meant for what the gifts have covered. The clock stands, or a busy machine would be too late.
  await text(woman, '心动值达到100即可领取').waitFor(); // it moves what stands below it
  const back = (await text(woman, '点击回赠').boundingBox()) ?? expect.fail();
  await woman.clock.install();
  await woman.clock.pauseAt(Date.now() + 1000);
  await woman.touchscreen.tap(back.x + 20, back.y + 10);
  await woman.clock.runFor(350);
  await woman.touchscreen.tap(x + 20, y + 20);
  await woman.clock.resume();
  await woman.getByRole('button', { name: '玫瑰 10钻' }).first().tap();
  await text(man, '送给 陈默').waitFor();
  expect(left()).toBe(had - 10);
});
