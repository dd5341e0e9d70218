/*
 * Follows the mic of a chat room from two sides, the owner's page and the guest's, on one shared
 * world. The guest asks and is accepted, is muted and taken off the mic, and takes it again
 * without asking once he is a manager. What one of them does is mostly confirmed on the other's
 * page before the next step. The last check reads the seats from the world itself.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { goHome, type Services, serveApp, text } from './journey';

const [OWNER, GUEST] = ['苏晴', '陈默'];

let services: Services;
let owner: Page;
let guest: Page;

const idOf = (name: string) => services.world.named(name)?.id ?? 0;

beforeAll(async () => {
  services = await serveApp();
  services.world.roomFollows.set(idOf(GUEST), idOf(OWNER), true); // otherwise the app asks him to follow
  [owner, guest] = await Promise.all([goHome(services, OWNER), goHome(services, GUEST)]);
});
afterAll(() => services?.server.close());

test('a guest of a chat room gets the mic, is muted and taken off it, and becomes a manager', async () => {
  await owner.getByRole('tab', { name: '聊天室' }).tap();
  await text(owner, '创建房间').tap();
  await text(owner, '闲聊').tap();
  await text(owner, '创建房间').tap();
  await text(owner, '免费上麦').waitFor();

  await guest.getByRole('tab', { name: '聊天室' }).tap();
  await text(guest, OWNER).tap();
  await text(guest, '免费上麦').tap();
  await text(guest, '申请连麦').tap();
  await text(guest, '当前排名 1').waitFor();
  await text(owner, '接受').tap();
  await text(guest, '下麦').waitFor();

  await text(owner, '免费上麦').tap();
  await text(owner, '连麦管理').tap();
  await owner.getByLabel(`${GUEST}的麦克风`).tap();
  await text(guest, '闭麦').waitFor();
  await owner.getByLabel(`${GUEST}下麦`).tap();
  await text(owner, '确定').tap();
  await text(guest, '申请连麦').waitFor();

  // A tap at bare coordinates waits for nothing, unlike a tap on a locator, so the sheet gets a
  // moment first.
  await owner.waitForTimeout(350);
  await owner.touchscreen.tap(180, 240); // beside the sheet
  // Exact, because the labels for his microphone and for taking him off the mic also begin with
  // his name.
  await owner.getByLabel(GUEST, { exact: true }).tap();
  await text(owner, '设为管理').tap();
  await text(guest, '连麦管理').waitFor();
  await text(guest, '申请连麦').tap();
  await text(guest, '下麦').waitFor(); // managers take the mic without a request
  // Without a room the set is empty, and the comparison fails instead of throwing.
  const seated = new Set(services.world.rooms.with(idOf(OWNER))?.seats.values());
  expect([OWNER, GUEST].map((name) => seated.has(idOf(name)))).toEqual([true, true]);
});
