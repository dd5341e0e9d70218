import { afterAll, beforeAll, expect, test } from 'vitest';
import { drag } from './finger';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

async function openCloseFriends(name: string) {
  const page = await goHome(services, name);
  await page.getByRole('tab', { name: '消息' }).tap();
  await page.getByRole('button', { name: '好友', exact: true }).tap();
  await page.getByRole('tab', { name: /^密友/ }).tap();
  await text(page, '设置你的密友礼物').waitFor();
  return page;
}

test('a close friendship ends for both, and begins again with the wanted gift', async () => {
  const { world } = services;
  const [her, him] = [world.named('苏念')?.id ?? 0, world.named('陈默')?.id ?? 0];
  world.closeFriends.set(her, him);
  world.closeFriends.set(him, her);
  const woman = await openCloseFriends('苏念');
  await text(woman, '去设置').tap();
  await text(woman, '花束').tap();
  await text(woman, '保存').tap();
  await text(woman, '密友(1)').waitFor();

  const man = await openCloseFriends('陈默');
  await man.goBack();
  await man.getByRole('button', { name: '更多' }).tap();
  await text(man, '删除').tap();
  await text(man, '确认').tap();
  await text(man, '暂无密友').waitFor();
  await text(woman, '暂无密友').waitFor();
  expect(world.closeFriends.has(him, her)).toBe(false);

  await man.getByRole('button', { name: '返回' }).tap();
  await text(man, '苏念').tap();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  await man.getByRole('button', { name: '玫瑰 10钻' }).first().tap({ trial: true }); // waits until the panel has come up
  await drag(man, [340, 650], [40, 650]);
  await text(man, '花束').tap();
  await text(woman, '密友(1)').waitFor();
  for (const page of [woman, man]) await page.context().close(); // one window for each account
});
