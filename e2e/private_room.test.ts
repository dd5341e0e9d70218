import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { guideHost } from './browser';
import { goHome, type Services, serveApp, text } from './journey';

const HOST = '红娘婉秋';

let services: Services;
let host: Page;
let guest: Page;

beforeAll(async () => {
  services = await serveApp();
  services.world.manners.invite = () => {}; // sample people take no seat
  services.world.invitations.silence(services.world.named('陈默')?.id ?? 0, 60); // the host's invitation would cover the card
  [host, guest] = await Promise.all([goHome(services, HOST), goHome(services, '陈默')]);
});
afterAll(() => services.server.close());

test('a man gets the mic of a private room, and both see its statistics at the end', async () => {
  await guideHost(host);
  await host.getByRole('button', { name: '我要开播' }).first().tap();
  await text(host, '专属相亲').tap();
  await text(host, '开启直播').tap();
  await host.getByLabel('连麦管理').waitFor();

  await text(guest, '专属').tap();
  await text(guest, HOST).tap();
  await text(guest, '申请去专属').tap();
  await guest.getByLabel('连麦中').waitFor();
  await host.getByLabel('请陈默下麦').waitFor();
  const room = services.world.rooms.with(services.world.named(HOST)?.id ?? 0);
  expect(room?.seats.get(2)).toBe(services.world.named('陈默')?.id);

  await host.getByLabel('离开直播间').tap();
  await text(host, /忍痛离开|关闭直播/).tap();
  await text(host, '收到现金奖励').waitFor();
  await text(guest, '直播结束').waitFor();
  await text(guest, '连麦时长').waitFor();
});
