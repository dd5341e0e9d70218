import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { guideHost } from './browser';
import { goHome, type Services, serveApp, text } from './journey';

const HOST = '红娘晓月';

let services: Services;
let host: Page;
let guest: Page;

beforeAll(async () => {
  services = await serveApp();
  services.world.config.set('auto_invite', { key: 'auto_invite', onoff: 0 });
  [host, guest] = await Promise.all([goHome(services, HOST), goHome(services, '陈默')]);
});
afterAll(() => services.server.close());

test('a guest takes a seat in a room for seven, and the host mutes and removes him', async () => {
  await guideHost(host);
  await host.getByRole('button', { name: '我要开播' }).first().tap();
  await text(host, '多人场').tap();
  await text(host, '七人游戏').tap();
  await text(host, '开启直播').tap();
  await host.getByLabel('连麦管理').waitFor();

  await text(guest, '交友').tap();
  await text(guest, HOST).tap();
  await guest.getByTestId('seat-4').getByText('申请上麦').tap();
  await text(host, '接受').tap();
  await guest.getByLabel('连麦中').waitFor();

  await host.getByLabel('管理陈默').tap();
  await text(host, '闭麦').last().tap();
  await guest.getByLabel('开麦').waitFor();

  await host.getByLabel('管理陈默').tap();
  await text(host, '下麦').tap();
  await guest.getByTestId('seat-1').getByText('申请上麦').waitFor();
  const room = services.world.rooms.with(services.world.named(HOST)?.id ?? 0);
  expect([...(room?.seats.values() ?? [])]).not.toContain(services.world.named('陈默')?.id);
});
