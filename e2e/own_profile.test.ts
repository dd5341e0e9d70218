/*
 * Changes two profiles through the app, then checks them from outside: her recorded voice on a
 * visitor's page, his text and photos in the server's world. Each visit opens a new page by a
 * link, while the server and its world last for the whole file, so the visitor sees what she saved
 * before.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

/** Opens the app by a link. */
async function follow(name: string, path: string) {
  const page = await phone(browser, `${services.address}?${new URLSearchParams({ lab: 'links', as: name })}`);
  const address = page.getByRole('textbox');
  await type(address, `quelvar://com.tesmar.morva/${path}`);
  await address.press('Enter');
  return page;
}

const WORDS = '想找一个愿意一起爬山的人。';

test('others see and hear what users change in their profiles', async () => {
  const woman = await follow('苏念', 'friend_condition');
  await text(woman, '说出你的征友条件').tap();
  await woman.getByLabel('开始录制').tap();
  // Recording stops only once the counter shows five seconds.
  await text(woman, '5S').waitFor();
  await woman.getByLabel('停止录制').tap();
  await woman.getByLabel('确认', { exact: true }).tap();
  await text(woman, '修改').waitFor();
  await text(woman, '确认').tap();
  await text(woman, '用户信息更新成功').waitFor();

  const man = await follow('陈默', 'personal/edit?refresh_user=0&show_type=0');
  await man.getByLabel('添加照片').first().tap();
  // The wait begins before the tap that opens the chooser; otherwise the event could pass
  // unnoticed. It is awaited only after the tap.
  const choosing = man.waitForEvent('filechooser');
  await text(man, '从相册选择').tap();
  await (await choosing).setFiles('sandbox/photos/hike.jpg');
  await text(man, '确定').tap();
  await man.getByLabel('照片4').waitFor();
  await type(man.getByRole('textbox', { name: '关于我' }), WORDS);
  await text(man, '保存').tap();
  await text(man, '一键同步').tap();
  await text(man, '同步成功').waitFor();
  const albums = expect.objectContaining({ length: 4 });
  expect(services.world.named('陈默')).toMatchObject({ friend_voice: WORDS, albums });

  const her = services.world.named('苏念');
  // The property is read afresh at each try, so the status may change some time after her page
  // reports success.
  await expect.poll(() => her?.voice_info).toMatchObject({ voice_audit_status: 1 });
  const visitor = await follow('陈默', `user_data_page?user_id=${her?.id}`);
  await visitor.getByLabel('停止播放语音').waitFor();
});
