import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

const WORDS = '请输入消息...';

test('a user reported from a chat, with a photo, can’t write to the reporter any more', async () => {
  const { address, world } = services;
  const woman = await goHome(services, '苏念');
  const man = await phone(browser, `${address}?lab=chat&as=陈默`);
  await text(man, '聊天').tap();
  await type(man.getByPlaceholder(WORDS), '你好');
  await text(man, '发送').tap();
  await woman.getByRole('tab', { name: '消息' }).tap();
  await text(woman, /你好$/).tap();

  await man.getByRole('button', { name: '聊天设置' }).tap();
  await text(man, '消息免打扰').waitFor();
  await text(man, '举报').tap();
  await text(man, '侮辱谩骂').tap();
  const choosing = man.waitForEvent('filechooser');
  await man.getByRole('button', { name: '添加上传证据' }).tap();
  await (await choosing).setFiles('assets/icon.png');
  await text(man, '1/9张').waitFor();
  await text(man, '提交').tap();
  await text(man, '感谢您的反馈').waitFor();
  expect(world.reports.at(-1)).toMatchObject({
    ...{ content: '侮辱谩骂', to_uid: 100021, report_scene: 2 },
    photo_list: [expect.stringContaining('/sandbox/file/')],
  });

  await type(woman.getByPlaceholder(WORDS), '在吗');
  await text(woman, '发送').tap();
  await text(woman, '对方拒绝接收你的消息').waitFor();
  await man.getByPlaceholder(WORDS).waitFor();
});
