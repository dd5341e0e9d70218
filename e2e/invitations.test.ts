/*
 * Plays a matchmaking room on three phones that share one set of servers. The host opens a room
 * and invites in bulk, the woman takes a seat by accepting, and the man declines but later asks
 * for a seat himself. Taps on one phone are followed by waits for their effect, often on another
 * phone, so the steps can't be reordered. At the end the man's page is made to look hidden, and
 * the woman's phone shows that his seat is free again.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { guideHost } from './browser';
import { drag } from './finger';
import { goHome, type Services, serveApp, text } from './journey';

const HOST = '红娘云姐';
let services: Services;

beforeAll(async () => {
  services = await serveApp();
  services.world.manners.invite = () => {}; // sample people accept no invitations
  services.world.config.set('auto_invite', { key: 'auto_invite', onoff: 0 }); // only the host herself invites
});
afterAll(() => services.server.close());

async function openHome(name: string) {
  const page = await goHome(services, name);
  await page.getByRole('tab', { name: '消息' }).waitFor();
  return page;
}

/** As if the user had put the app away. */
const hide = (page: Page) =>
  page.evaluate(() => {
    // An own property on the document covers the browser's getter, so the page stays hidden until
    // it is loaded anew. It must be set before the event, as listeners read it then.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });

test('guests come to the mic by invitation or request, and lose it when their app is hidden for too long', async () => {
  const patience = { alert_tips: '你还在直播间吗？', check_duration_with_male: 1, alert_response_duration: 5 };
  services.world.config.set('room_alive_check', { key: 'room_alive_check', onoff: 1, data: patience });
  const [host, woman, man] = await Promise.all([openHome(HOST), openHome('苏念'), openHome('陈默')]);
  await guideHost(host);
  await host.getByRole('tab', { name: '相亲', exact: true }).first().tap();
  await host.getByRole('button', { name: '我要开播' }).tap();
  await text(host, '开启直播').tap();
  await host.getByLabel('工具箱').tap();
  await text(host, '邀请').tap();
  await text(host, '推荐用户').tap();
  await text(host, '一键邀请').tap();
  await text(host, /^已成功邀请\d+人$/).waitFor();
  await text(host, /^一键邀请 \(\d+\)$/).waitFor();
  // `count()` doesn't wait, so this check needs the two waits before it.
  expect(await host.getByRole('button', { name: '邀请苏念' }).count()).toBe(0);

  // He also got the bulk invitation, and declines it so that he can come by request below.
  await text(man, '暂时不去').tap();
  await text(woman, '免费相亲').tap();
  await woman.getByTestId('seat-1').getByText('苏念').waitFor();
  await host.waitForTimeout(500);
  await host.touchscreen.tap(187, 100); // beside the list
  await text(host, '苏念').waitFor();

  const { rooms } = services.world;
  const room = rooms.with(services.world.named(HOST)?.id ?? 0);
  if (room) room.hotUntil = Date.now() + 600_000; // first in the hall
  await drag(man, [180, 300], [180, 520]); // refreshes it
  await text(man, HOST).tap();
  await text(man, '申请相亲').tap();
  await text(man, '等待同意').waitFor();
  await host.getByRole('button', { name: '1人等待' }).tap();
  await host.getByRole('button', { name: '接受陈默' }).tap();
  await text(man, '连麦中').waitFor();
  await woman.getByTestId('seat-2').getByText('陈默').waitFor();

  await hide(man);
  // The seconds follow the words, so an exact string wouldn't match; the pattern finds the words
  // anywhere.
  const question = text(man, new RegExp(patience.alert_tips)); // with the seconds left
  await question.waitFor();
  await text(woman, '男嘉宾专属位').waitFor();
  expect(await question.count()).toBe(0);
});
