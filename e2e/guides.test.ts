import { afterAll, beforeAll, expect, test } from 'vitest';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

test('a viewer follows the host, is invited to the mic, and buys a card for it', async () => {
  const { world } = services;
  const key = 'live_room_guide_config';
  const live_room_guide = {
    unpaid_offlive_follow_remind_dialog_seconds: 1,
    unpaid_offlive_invite_remind_dialog_seconds: 1,
    follow_remind_info_text: ['喜欢这里就关注红娘'],
    invite_remind_info_text: ['上麦聊聊吧'],
  };
  world.config.set(key, { key, onoff: 1, live_room_guide });
  const man = world.named('陈默');
  if (!man) throw new Error('nobody is called 陈默');
  world.money.spend(man.id, 'diamond', world.money.of(man.id, 'diamond').num, '');

  const page = await goHome(services, '陈默');
  await text(page, '红娘婉秋').tap();
  await text(page, '关注她').tap();
  await text(page, '粉丝团').waitFor();

  await text(page, '上麦邀请').waitFor(); // comes after the first guide
  await text(page, '接受相亲').tap();
  await text(page, '玫瑰').waitFor();
  await text(page, '换一批').tap();
  await text(page, '向日葵').waitFor();
  await text(page, '1元抢购').tap();
  await page.frameLocator('iframe[name=vendor]').getByText('立即支付').tap();
  await text(page, '放入背包').tap();
  await text(page, '剩余上麦卡×1').waitFor();
  expect(world.backpacks.of(man.id).some(({ gift }) => gift.name === '向日葵')).toBe(true);
});
