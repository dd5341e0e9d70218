import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fillStage } from '../sandbox/stage';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
let man: Page;

beforeAll(async () => {
  services = await serveApp();
  fillStage(services.world);
  man = await goHome(services, '陈默');
});
afterAll(() => services.server.close());

test('whoever taps on one song, and then on what lies below, pays for none', async () => {
  const { world } = services;
  const diamonds = () => world.money.of(world.named('陈默')?.id ?? 0, 'diamond').num;
  const before = diamonds();
  const hint = man.getByLabel('知道了');
  await man.addLocatorHandler(hint, () => hint.last().tap({ position: { x: 180, y: 300 } }));
  await text(man, '交友').tap();
  await text(man, '红娘桃子').tap();
  await text(man, '立即点歌').tap();
  await text(man, '我要点歌').tap();
  await text(man, '随便唱').waitFor();
  await man.waitForTimeout(1000);
  await man.getByText('点歌', { exact: true }).last().tap();
  await man.waitForTimeout(350);
  await man.touchscreen.tap(100, 765);
  await text(man, '立即点歌').waitFor();
  await man.waitForTimeout(1000);
  expect(diamonds()).toBe(before);
});
