import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { guideHost, phone } from './browser';
import { browser, type Services, serveApp, text } from './journey';

const HOST = '红娘晓月';

let services: Services;
let host: Page;
let guest: Page;

beforeAll(async () => {
  services = await serveApp();
  services.world.config.set('auto_invite', { key: 'auto_invite', onoff: 0 }); // only the host herself invites
  [host, guest] = await Promise.all([open(HOST), open('陈默')]);
});
afterAll(() => services.server.close());

async function open(name: string) {
  const page = await phone(browser, `${services.address}?lab=home&as=${encodeURIComponent(name)}`);
  await page.evaluate(countCameras);
  await text(page, name).waitFor();
  return page;
}

/** Counts cameras, which are drawn on a canvas here. */
function countCameras() {
  const cameras: MediaStreamTrack[] = [];
  const { captureStream } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.captureStream = function (...fps) {
    const stream = captureStream.apply(this, fps);
    cameras.push(...stream.getVideoTracks());
    return stream;
  };
  Object.assign(globalThis, { camerasOn: () => cameras.filter(({ readyState }) => readyState === 'live').length });
}
const hasCamerasOn = (page: Page, count: number) => page.waitForFunction(`camerasOn() === ${count}`);

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).first();

async function enterHall(page: Page, name: string) {
  await text(page, name).tap();
  await text(page, '红娘婉秋').waitFor();
}

async function openRoom() {
  await button(host, '我要开播').tap();
  await text(host, '开启直播').tap();
}

async function closeRoom() {
  await host.getByLabel('离开直播间').tap();
  await text(host, /^(忍痛离开|关闭直播)$/).tap(); // depends on whether her earnings are known yet
  await text(host, '观看人数').waitFor();
}

test('a matchmaker opens a room, has a guest on its mic, and closes it', async () => {
  await enterHall(host, HOST);
  await guideHost(host);
  await button(host, '我要开播').tap();
  await hasCamerasOn(host, 1);
  await text(host, '开启直播').tap();
  await button(host, '连麦管理').waitFor();

  const { rooms } = services.world;
  const room = rooms.with(services.world.named(HOST)?.id ?? 0);
  if (room) room.hotUntil = Date.now() + 600_000; // first in the hall
  await enterHall(guest, '陈默');
  await text(guest, HOST).tap();

  await text(guest, '申请相亲').tap();
  await button(host, '1人等待').tap();
  await button(host, '接受陈默').tap();
  await hasCamerasOn(guest, 1);
  await text(host, '连麦管理 2').tap();
  const sound = host.getByRole('switch', { name: '陈默的麦克风' });
  await sound.tap();
  await expect.poll(() => sound.getAttribute('aria-checked')).toBe('false');
  await guest.waitForTimeout(1000); // shorter visits aren't evaluated
  await button(host, '挂断陈默').tap();
  await hasCamerasOn(guest, 0);
  await text(guest, '您对红娘的服务满意么?').waitFor();
  await button(guest, '关闭').tap();

  await text(guest, '申请相亲').tap();
  await text(host, '上麦申请 1').tap();
  await button(host, '接受陈默').tap();
  await hasCamerasOn(guest, 1);
  await host.touchscreen.tap(187, 200); // beside the sheet
  await closeRoom();

  await text(guest, '直播结束').waitFor();
  await guest.getByRole('radio', { name: '满意', exact: true }).tap();
  await text(guest, '懂得倾听').tap();
  await text(guest, '匿名提交').tap();
  await text(guest, '评价成功').waitFor();
  for (const page of [host, guest]) await hasCamerasOn(page, 0);

  await button(guest, '红娘婉秋').tap();
  await text(guest, '申请相亲').waitFor();
  await guest.close();
  await button(host, '返回').tap();

  await button(host, '今日开播，领任务').tap();
  await host.getByRole('radio', { name: '50金币' }).tap();
  await button(host, '今日开播，确认').tap();
  await text(host, '+2元').waitFor();
  await host.getByRole('button', { name: '关闭', exact: true }).last().tap();
  await text(host, '+2元').waitFor({ state: 'detached' });
});

test('a matchmaker can continue a broadcast after a restart of the app', async () => {
  await openRoom();
  await button(host, '连麦管理').waitFor();
  await host.reload();
  await host.evaluate(countCameras);
  await text(host, HOST).tap();
  await text(host, '继续').tap();
  await hasCamerasOn(host, 1);
  await closeRoom();
  await hasCamerasOn(host, 0);
});
