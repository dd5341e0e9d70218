import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { drag } from './finger';
import { browser, goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

const openChat = async (name: string) => {
  const page = await phone(browser, `${services.address}?lab=chat&as=${name}`);
  await text(page, '聊天').tap();
  return page;
};

/** Records until the message is long enough: on a busy machine the microphone opens late. */
async function talk(page: Page) {
  const button = page.getByLabel('按住说话', { exact: true });
  await button.tap({ trial: true }); // it has come in
  const box = await button.boundingBox();
  if (!box) throw new Error('there is nothing to talk into');
  const middle = [box.x + box.width / 2, box.y + box.height / 2] as const;
  await drag(page, middle, middle, { pause: () => text(page, /^0[1-9]:\d\d$/).waitFor() });
}

test('voice messages are played one after the other', async () => {
  const { svip } = services.world.named('月老老周')?.vip_info ?? {};
  if (svip) svip.status = 1; // members see what was read
  const woman = await goHome(services, '苏念');
  const man = await openChat('月老老周');
  await man.getByRole('button', { name: '语音', exact: true }).tap();
  await talk(man);
  await man.getByLabel('播放语音').waitFor();
  await man.waitForTimeout(1000);
  await talk(man);

  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(man, '未读').waitFor();
  await text(woman, '[语音]').tap();
  await text(man, '已读').waitFor();
  const unheard = woman.getByLabel('未听');
  await expect.poll(() => unheard.count()).toBe(2);
  const voices = woman.getByRole('button', { name: '播放语音' });
  const places = await Promise.all((await voices.all()).map(async (voice) => (await voice.boundingBox())?.y ?? 0));
  await voices.nth(places.indexOf(Math.min(...places))).tap();
  await expect.poll(() => unheard.count()).toBe(1);
  await expect.poll(() => unheard.count()).toBe(0);
});

test('a voice message that could not be sent goes out after a restart', async () => {
  const { world, address } = services;
  const man = await openChat('月老阿诚');
  await man.getByRole('button', { name: '语音', exact: true }).tap();
  world.faults.order({ at: '/upload/file', code: 500, message: '请稍后' });
  await talk(man);
  await man.getByLabel('重新发送').waitFor();

  await man.goto(`${address}?lab=chat&as=月老阿诚`);
  await text(man, '聊天').tap();
  await man.getByLabel('播放语音').waitFor();
  await man.getByLabel('重新发送').waitFor({ state: 'detached' });
});

test('a picture appears in both chats, and opens', async () => {
  const woman = await goHome(services, '苏念');
  const man = await openChat('月老书恒');
  const choosing = man.waitForEvent('filechooser');
  await man.getByRole('button', { name: '图片', exact: true }).tap();
  await (await choosing).setFiles('assets/icon.png');
  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(woman, '[图片]').tap();
  await woman.getByRole('button', { name: '查看图片' }).tap();
  await woman.getByLabel('关闭').last().waitFor();
});
