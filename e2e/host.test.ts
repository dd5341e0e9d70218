import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { startServices } from '../sandbox/services';
import { launch, phone } from './browser';

const app = Number(new URL(process.env.APP_URL ?? 'http://localhost:8220/').port);
const HOST = '红娘云姐';

let browser: Browser;
let services: Awaited<ReturnType<typeof startServices>>;
let host: Page;
let man: Page;
let woman: Page;

beforeAll(async () => {
  browser = await launch();
  services = await startServices({ port: 0, bundler: app });
  [host, man, woman] = await Promise.all([open(HOST), open('陈默'), open('苏念')]);
});
afterAll(async () => {
  await browser.close();
  await services.server.close();
});

async function open(name: string) {
  const page = await phone(browser, `${services.address}?lab=home&as=${encodeURIComponent(name)}`);
  await page.evaluate(countCameras);
  page.on('pageerror', (e) => console.log(name, e.message));
  page.on('console', (m) => ['error', 'warning'].includes(m.type()) && console.log(name, m.text().slice(0, 300)));
  await seen(page, name).waitFor();
  return page;
}

/** Browsers without a camera film a canvas. */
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
const hasCamerasOn = (page: Page, count: number) =>
  page.waitForFunction((wanted) => (globalThis as unknown as { camerasOn(): number }).camerasOn() === wanted, count);

const seen = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).first();
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true }).first();

afterEach(async (c) => { if (c.task.result?.state === 'fail') for (const [i, p] of [host, man, woman].entries()) await p.screenshot({ path: `${shots}/fail${i}.png`, scale: 'css' }); });
const shots = process.env.SHOTS;
let count = 0;
const shot = async (name: string, ...pages: Page[]) => {
  if (!shots) return;
  console.log(Math.round(performance.now() / 100) / 10, name);
  for (const page of pages) { await page.waitForTimeout(500); await page.screenshot({ path: `${shots}/${String(count++).padStart(2, '0')}_${name}.png`, scale: 'css' }); }
};

test('a matchmaker opens a room, brings guests to the mic, and closes it', async () => {
  await seen(host, HOST).tap();
  await button(host, '我要开播').tap();
  await shot('hall', host);
  await seen(host, '同意并继续').tap();
  await hasCamerasOn(host, 1);
  await shot('open', host);
  await seen(host, '开启直播').tap();
  await button(host, '连麦管理').waitFor();

  const room = services.world.rooms.all('LIVE').find(({ owner }) => owner === services.world.named(HOST)?.id);
  if (!room) throw new Error('no room');
  room.hotUntil = Date.now() + 600_000; // first in the hall
  await Promise.all([enter(man, '陈默'), enter(woman, '苏念')]);
  await shot('room', host, man, woman);

  await seen(man, '申请相亲').tap();
  await button(host, '1人等待').tap();
  await shot('sheet', host);
  await button(host, '接受陈默').tap();
  await hasCamerasOn(man, 1);
  await seen(host, '暂时没人申请').waitFor();
  await shot('sheet', host, man, woman);

  await seen(host, /^连麦管理 2$/).tap();
  await shot('sheet', host);
  const sound = host.getByRole('switch', { name: '陈默的麦克风' });
  await sound.tap();
  await expect.poll(() => sound.getAttribute('aria-checked'), { timeout: 10_000 }).toBe('false');
  await shot('muted', host, man);
  await button(host, '挂断陈默').tap();
  await hasCamerasOn(man, 0);
  await seen(man, '您对红娘的服务满意么?').waitFor();
  await shot('hungup', host, man);
  await button(man, '关闭').tap();

  await seen(woman, '免费相亲').tap();
  await seen(host, /^上麦申请 1$/).tap();
  await button(host, '接受苏念').tap();
  await hasCamerasOn(woman, 1);
  await host.touchscreen.tap(187, 200); // beside the sheet
  await host.getByLabel('离开直播间').tap();
  await shot('close', host);
  await seen(host, '关闭直播').tap();

  await seen(host, '观看人数').waitFor();
  await shot('end', host);
  await seen(man, '直播结束').waitFor();
  await shot('end', man, woman);
  await woman.getByRole('radio', { name: '满意', exact: true }).tap();
  await seen(woman, '懂得倾听').tap();
  await shot('rate', woman);
  await seen(woman, '匿名提交').tap();
  await seen(woman, '评价成功').waitFor();
  await shot('end', woman);
  for (const page of [host, man, woman]) await hasCamerasOn(page, 0);

  await button(man, '红娘晓月').tap();
  await seen(man, '申请相亲').waitFor();
  await button(host, '返回').tap();
  await button(host, '我要开播').waitFor();
  await shot('on', host, man);
});

async function enter(page: Page, name: string) {
  await seen(page, name).tap();
  await seen(page, '红娘晓月').waitFor();
  await seen(page, HOST).tap();
  await seen(page, '申请相亲').or(seen(page, '免费相亲')).waitFor();
}
