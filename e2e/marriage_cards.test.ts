/*
 * Tests the cards with which people look for a partner. In the first test a swipe on one phone
 * becomes a greeting that is read on another, and in the second one user publishes a card, has it
 * refused and publishes it again. `fillIn` walks through the form for both rounds, and the result
 * is read from the world, not only from the page.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { phone } from './browser';
import { drag } from './finger';
import { browser, goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

test('a card swiped to the right sends its owner a greeting', async () => {
  const she = await goHome(services, '林小鹿');
  await text(she, '消息').tap();
  await text(she, '征婚角').tap();
  await text(she, '个人信息').waitFor(); // on his card
  // 280 pixels to the right and only 10 down, so it counts as a sideways swipe.
  await drag(she, [60, 400], [340, 410]); // after the hand that shows how to swipe
  await text(she, '已联系对方，等Ta的回应吧').waitFor();
  await text(she, '陈默').waitFor({ state: 'detached' });

  const he = await goHome(services, '陈默');
  await text(he, '消息').tap();
  await text(he, '收到的招呼').tap();
  await text(he, /^看到你的征婚卡/).waitFor();
});

test('a card is made step by step, reviewed, refused and changed', async () => {
  const me = services.world.named('陈默');
  if (!me) throw new Error('nobody is there');
  const page = await phone(
    browser,
    `${services.address}?${new URLSearchParams({ lab: 'marriage_cards', as: '陈默' })}`,
  );
  await text(page, '我的征婚卡').tap();
  await text(page, '去修改征婚信息').tap();
  await fillIn(page, '我会做饭');
  await text(page, '您的征婚卡已发布成功，请等待审核通过').waitFor();
  // Polled, as the page and the world needn't change at the same moment; fields not named here are
  // ignored.
  await expect.poll(() => services.world.marriageCards.get(me.id)).toMatchObject({ aboutMe: '我会做饭', status: 2 });

  services.world.marriageCards.judge(me.id, false);
  await page.reload();
  await text(page, '我的征婚卡').tap();
  await text(page, '去修改征婚信息').tap();
  await fillIn(page, '我会做饭，也会洗碗');
  await expect.poll(() => services.world.marriageCards.get(me.id)?.aboutMe).toBe('我会做饭，也会洗碗');
});

async function fillIn(page: Page, words: string) {
  // Steps 1 to 6 end with the button for the next step; the seventh, with the photos, is handled
  // after the loop.
  for (let step = 1; step < 7; step++) {
    await text(page, `${step}/7`).waitFor();
    if (step === 4) await type(page.getByPlaceholder('我的兴趣爱好是…'), words);
    await text(page, '下一步').tap();
  }
  await page.getByLabel('添加照片').tap();
  // Not awaited yet: the listener must be there before the tap that opens the chooser, or the
  // event could be missed.
  const gallery = page.waitForEvent('filechooser');
  await text(page, '从相册选择').tap();
  await (await gallery).setFiles(['hike', 'peak', 'creek'].map((name) => `sandbox/photos/${name}.jpg`));
  await page.getByLabel('删除照片3').waitFor();
  await text(page, '发布').tap();
}
