/*
 * Lets two users meet through one server: his greeting must reach her page, and her new moment
 * must reach his after a refresh. The world is prepared first, so that he already follows her when
 * the pages open.
 */
import { afterAll, beforeAll, test } from 'vitest';
import { drag } from './finger';
import { goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
  services.world.manners.invite = () => {};
  services.world.config.set('say_hi_ab', { key: 'say_hi_ab', onoff: 0 }); // a greeting takes one tap
});
afterAll(() => services.server.close());

test('a man greets a woman nearby with one tap, and a refresh shows her new moment', async () => {
  const [he, she] = ['陈默', '林小鹿'].map((name) => services.world.named(name)?.id ?? 0);
  if (he && she) services.world.follows.set(he, she);
  const [man, woman] = await Promise.all([goHome(services, '陈默'), goHome(services, '林小鹿')]);
  await man.getByRole('tab', { name: '暖柚' }).tap();
  // On the ancestor axis, `[1]` means the nearest match, so this is the smallest box that holds
  // both her name and a greeting button.
  const card = man.getByText('林小鹿', { exact: true }).locator('xpath=ancestor::*[.//*[text()="打招呼"]][1]');
  await card.getByText('打招呼').tap();
  await card.getByText('发消息').waitFor();
  await woman.getByText(/^陈默/).first().waitFor();

  await man.getByRole('tab', { name: '关注' }).tap();
  await text(man, '动态').waitFor();
  await woman.getByRole('tab', { name: '关注' }).tap();
  await text(woman, '发动态').tap();
  await type(woman.getByPlaceholder('分享你的新鲜事吧！'), '晚霞像草莓牛奶');
  await text(woman, '发布').tap();
  await text(woman, '关注').waitFor();
  // Pulls the list down to refresh it, only after her page has left the editor.
  await drag(man, [187, 250], [187, 600]);
  await text(man, '晚霞像草莓牛奶').waitFor();
});
