import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

test('the author of a moment leads to a profile, and from there to a chat', async () => {
  const her = await goHome(services, '苏念');
  await text(her, '消息').tap();

  const his = await phone(browser, `${services.address}?${new URLSearchParams({ lab: 'moments', as: '陈默' })}`);
  await text(his, '杭州').tap();
  await his.getByLabel('苏念', { exact: true }).first().tap();
  await text(his, '暖柚号：100021').waitFor();
  await text(his, '关注').tap();
  await text(his, '关注成功').waitFor();
  await text(his, '打招呼').tap();
  await type(his.getByPlaceholder('请输入消息...'), '周末一起散步吗');
  await text(his, '发送').tap();
  await text(her, /周末一起散步吗$/).waitFor();
  await his.waitForTimeout(400);
  await his.keyboard.press('Escape');
  await text(his, '发消息').waitFor();
  expect(await text(his, '关注').count()).toBe(0);
});
