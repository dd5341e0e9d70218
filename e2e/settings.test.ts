import { afterAll, beforeAll, expect, test } from 'vitest';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

test('settings for calls and clubs are kept, and the logout leads to the login', async () => {
  const { world } = services;
  const [woman, man] = [world.named('苏念'), world.named('陈默')];
  if (!woman || !man) throw new Error('nobody is there');
  const page = await goHome(services, '苏念');
  const tap = (words: string) => text(page, words).tap();
  const back = () => page.getByLabel('返回').last().tap();
  await tap('我的');
  await tap('设置');
  await tap('隐私设置');
  await tap('谁可以给我打视频');
  await tap('不接受来电');
  await page.getByRole('radio', { name: '不接受来电', checked: true }).waitFor();
  await expect.poll(() => world.calls.choices.get(woman.id)).toBe(4);
  expect(() => world.calls.call(man, woman)).toThrow('对方设置了权限');
  await back();
  await text(page, '不接受来电').waitFor();
  await page.getByLabel('相亲吧通知好友').tap();
  await text(page, '开启后，你加入新的相亲吧后将通知你的好友').waitFor();
  expect(world.clubNoticesOff.has(woman.id)).toBe(true);

  await back();
  await tap('退出登录');
  await tap('确定');
  await text(page, /一键登录/).waitFor();
});
