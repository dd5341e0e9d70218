import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

test('a man gives a rose in a chat, and the woman gives one back', async () => {
  const { world, address } = services;
  const diamonds = () => world.money.of(world.named('陈默')?.id ?? 0, 'diamond').num;
  const before = diamonds();
  const woman = await goHome(services, '苏念');
  const man = await phone(browser, `${address}?lab=chat&as=陈默`);
  await text(man, '聊天').tap();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  await man.getByRole('button', { name: '玫瑰 10钻' }).first().tap();
  await text(man, '送给 苏念').waitFor();
  expect(diamonds()).toBe(before - 10);

  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(woman, /送了一个礼物|恋爱段位升级/).tap();
  await text(woman, '点击回赠').tap();
  await woman.getByRole('button', { name: '玫瑰 10钻' }).first().tap();
  await text(man, '送给 陈默').waitFor();
});
