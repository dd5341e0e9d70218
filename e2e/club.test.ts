import type { Page } from 'playwright-core';
import { afterAll, beforeAll, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

async function tap(page: Page, ...names: string[]) {
  for (const name of names) {
    const button = text(page, name)
      .or(page.getByLabel(name, { exact: true }).filter({ visible: true }))
      .last();
    await button.tap();
  }
}

test('a user asks to join a club, is accepted, writes there, and is removed', async () => {
  const { world, address } = services;
  const club = world.clubs.find(({ gid }) => gid === 3001);
  const him = world.named('陈默')?.id ?? 0;
  club?.members.delete(him);
  const enter = async (name: string) => {
    const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'chat', as: name })}`);
    await tap(page, '群聊', '相亲吧资料');
    return page;
  };
  const [owner, man] = await Promise.all([enter('红娘晓月'), enter('陈默')]);
  await tap(man, '申请加入');
  await text(man, '已申请').waitFor();
  await tap(owner, '新成员申请', '同意');
  await text(owner, '操作成功').waitFor();
  await tap(man, '返回');
  await man.getByLabel('消息', { exact: true }).fill('大家好');
  await tap(man, '发送');
  await tap(owner, '返回', '返回');
  await text(owner, '大家好').waitFor();

  await fetch(`${address}sandbox/club`, { method: 'POST', body: JSON.stringify({ name: '陈默', state: 'out' }) });
  await text(man, '您已被管理员移出相亲吧').waitFor();
  await man.getByLabel('相亲吧资料').waitFor({ state: 'hidden' });
});
