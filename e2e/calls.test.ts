import { afterAll, beforeAll, test } from 'vitest';
import { pair } from './calls';
import { browser, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

test('two people call each other, also after a lost connection, and their chat lists each call', async () => {
  const { man, woman } = await pair(browser, services);
  await text(man, '已取消').tap(); // it calls again
  await woman.getByLabel('接听').tap();
  await man.locator('video').first().waitFor();

  const { world } = services;
  const [him, her] = [world.named('陈默')?.id ?? 0, world.named('苏念')?.id ?? 0];
  const writer = world.settle('阿强').id;
  world.money.spend(him, 'diamond', world.money.of(him, 'diamond').num - 60, '沙盒');
  await man.reload();
  await text(man, '聊天').tap();
  await man.getByLabel('视频通话').tap(); // joins the same call without an answer
  await man.locator('video').first().waitFor();

  await man.getByLabel('打开摄像头').tap();
  await woman.locator('video').nth(1).waitFor();
  for (const uid of [him, her]) world.messages.sendPrivate(writer, uid, 'RC:TxtMsg', { content: '睡了吗' });
  for (const page of [man, woman]) await page.getByRole('button', { name: '阿强：睡了吗' }).waitFor();
  await text(man, '立即充值 >').tap({ timeout: 3000, trial: true }); // the new message doesn't cover it
  world.money.earn(him, 'diamond', 10_000, '充值');
  await woman.getByLabel('挂断').tap({ timeout: 3000 }); // nor this
  await text(woman, '挂断').tap();
  await text(woman, /^00:00:\d\d$/).waitFor(); // the length of the call
  await text(woman, '返回').tap();

  await text(man, /^通话时长/).waitFor();
  await text(man, /^通话时长/).tap();
  await woman.getByLabel('缩小').tap();
  await text(woman, '邀请您进行视频通话').waitFor();
  await woman.getByLabel('挂断').tap();
  await text(man, '对方已拒绝').waitFor();
});
