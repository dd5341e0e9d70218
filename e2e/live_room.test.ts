/*
 * Tests a running room with the pages of two guests, a man and a woman, who stay logged in
 * throughout. The world is prepared once, and before each test both pages enter the host's room
 * unless they are still in it. Diamonds, bans and the room itself carry over from test to test.
 * The test that closes the room has to stay last, as nobody could enter it afterwards. Many steps
 * act on the man's page or directly on the world and are checked on the woman's page.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { fillStage } from '../sandbox/stage';
import { ban } from '../sandbox/world/room_order';
import { goHome, type Services, serveApp, text, type } from './journey';

/** The host of a room with a woman on the mic and a free seat for a man. */
const HOST = '红娘婉秋';

let services: Services;
let man: Page;
let woman: Page;

beforeAll(async () => {
  services = await serveApp();
  const { rooms } = services.world;
  // Closes the rooms of other owners, so that the hall isn't crowded by them. `idOf` is declared
  // further down, which works because this callback runs after the whole module has been
  // evaluated.
  for (const { id, owner } of rooms.all()) if (owner !== idOf(HOST)) rooms.close(id);
  fillStage(services.world);
  [man, woman] = await Promise.all([open('陈默'), open('苏念')]);
});
afterAll(() => services?.server.close());
beforeEach(() => Promise.all([enter(man), enter(woman)]));

/**
 * An unknown name gives 0, so a mistyped one shows up as a missing room or user and not as an
 * exception here.
 */
const idOf = (name: string) => services.world.named(name)?.id ?? 0;
const room = () => services.world.rooms.with(idOf(HOST));
const seat = (page: Page, position: number) => page.getByTestId(`seat-${position}`);
const input = (page: Page) => page.getByLabel('聊天内容');

async function open(name: string) {
  const page = await goHome(services, name);
  await text(page, HOST).waitFor();
  return page;
}

/** Enters by the card in the hall, if not in the room yet. */
async function enter(page: Page) {
  // `count()` answers at once: 0 means that the page isn't in a room, and the way through the hall
  // is needed.
  if (await seat(page, 0).count()) return;
  await text(page, HOST).tap();
  await moves(page, 0);
}

/** Waits until a seat shows moving video. */
const moves = (page: Page, position: number) =>
  page.waitForFunction((id) => {
    // This function runs in the page, where `position` is out of scope, so the finished test id is
    // handed over as an argument.
    const video = document.querySelector<HTMLVideoElement>(`[data-testid="${id}"] video`);
    // A missing video counts as 0 frames, so the wait goes on until the element exists and more
    // than three frames have come. An element without a running stream isn't enough.
    return (video?.getVideoPlaybackQuality().totalVideoFrames ?? 0) > 3;
  }, `seat-${position}`);

test('a draft stays when the keyboard closes, and is sent with at most 140 characters', async () => {
  services.world.messages.sendRoom(room()?.id ?? '', idOf('夏初见'), 'RC:TxtMsg', { content: '大家晚上好' });
  await man.getByText('大家晚上好').waitFor();
  // Each flower is two UTF-16 units, so 150 of them have a `length` of 300. A limit of 140 units
  // would leave only 70 flowers, and the wait for 140 below would fail.
  await type(input(man), '🌸'.repeat(150));
  await man.getByLabel('收起键盘').tap();
  await text(man, '发送').waitFor({ state: 'hidden' });
  // The send button went away with the keyboard; touching the input brings it back, with the draft
  // still there.
  await input(man).tap();
  await text(man, '发送').tap();
  await woman.getByText(`：${'🌸'.repeat(140)}`).waitFor();
  expect(await input(man).inputValue()).toBe('');
});

test('each tap on a heart is a gift, and quick ones count up for everybody', async () => {
  const { money } = services.world;
  const before = money.of(idOf('陈默'), 'diamond').num;
  const heart = man.getByLabel('送给夏初见');
  await heart.tap();
  await heart.tap({ force: true }); // without a pause, which would begin a new row
  await woman.getByLabel('X 2').waitFor();
  await text(woman, /玫瑰 x2/).waitFor();
  // The count went up in the same row, so no row for a single rose may be left beside it.
  expect(await text(woman, /玫瑰 x1/).count()).toBe(0);
  // Two roses at 10 diamonds each: neither tap is lost, and none is charged twice.
  expect(money.of(idOf('陈默'), 'diamond').num).toBe(before - 20);
});

test('a guest on the mic is seen by everybody, can mute himself, and is back after a restart', async () => {
  await text(man, '申请相亲').tap();
  await moves(woman, 2);
  await text(man, '连麦中').tap();
  await man.getByRole('switch', { name: '麦克风' }).tap();
  await text(man, '我知道了').tap();
  await seat(woman, 2).getByLabel('已闭麦').waitFor();
  await man.keyboard.press('Escape'); // the sheet

  await man.reload(); // as after a crash
  await text(man, '陈默').tap();
  await text(man, '继续').tap();
  await text(man, '连麦中').waitFor();
  await moves(woman, 2);
  await man.waitForTimeout(3000); // shorter visits aren't evaluated

  await man.getByRole('button', { name: '亲密值' }).waitFor(); // their intimacy, as a woman is on the mic, too
  await man.keyboard.press('Escape');
  await text(man, '确认结束').tap();
  await text(woman, '男嘉宾专属位').waitFor();
  await man.getByRole('button', { name: '关闭', exact: true }).tap(); // the evaluation of the host
});

test('viewers wait for a host who is offline for a moment', async () => {
  const { rooms } = services.world;
  const here = room();
  if (!here) throw new Error('There is no room');
  // The host has no page in this test, so her leaving and her return are reported to the world
  // directly. The room stays open in between.
  rooms.onRelease(here.owner);
  await woman.getByText('房主暂时离开').waitFor();
  rooms.onAct(here, 0, here.owner);
  await woman.getByText('房主暂时离开').waitFor({ state: 'hidden' });
  await moves(woman, 0);
});

/** Offered to users without enough diamonds. */
const SALE = '购买钻石';
// The address and the code fill the title. `close` is the button that the explanation must offer:
// the sale is left with Escape, other buttons are tapped, and without one only the message is
// expected.
test.each<[at: string, code: number, message: string, close?: string]>([
  ['/api/room/live/link_apply', 812, '上麦需要更多钻石', SALE],
  ['/api/room/live/link_apply', 908, '请先绑定手机号'],
  ['/api/room/live/link_apply', 1204, '实名认证', '取消'],
  ['/api/room/live/link_apply', 1054, '红娘/月老不可在普通三人间上男女嘉宾麦位（专属三人间、交友间不限制）', '知道了'],
  ['/api/gift/send', 303, '钻石余额不足，请充值', SALE],
])('%s refused with %i is explained, and changes nothing', async (at, code, message, close = '') => {
  services.world.faults.order({ at, code, message });
  // The address decides what to tap: a gift for the gift request, otherwise the request for a
  // seat.
  await (at.includes('gift') ? man.getByLabel('送给夏初见') : text(man, '申请相亲')).tap();
  await text(man, message).waitFor();
  if (close) await text(man, close).waitFor();
  if (close === SALE) await man.keyboard.press('Escape');
  else if (close) await text(man, close).tap();
  // The button is still offered, so the refusal gave him no seat and left nothing in its way.
  await text(man, '申请相亲').waitFor();
});

test('a muted user is told for how long, and the others get no message', async () => {
  const here = room();
  if (!here) throw new Error('There is no room');
  ban(here, 'mute', idOf('陈默'), 60_000);
  services.world.messages.silence(4, here.id, idOf('陈默'), 60_000);
  await type(input(man), '听得到吗');
  await text(man, '发送').tap();
  await text(man, /被禁言/).waitFor();
  // Checked only after the man has been told of the ban, since `count()` wouldn't wait for a late
  // message.
  expect(await woman.getByText('听得到吗').count()).toBe(0);
});

test('two presses of the back key lead out of a room, and a removed user is told why he can’t enter', async () => {
  await man.keyboard.press('Escape');
  await man.keyboard.press('Escape');
  await seat(man, 0).waitFor({ state: 'detached' });
  // Ordered only now that he is outside, so that it meets his next attempt to enter.
  services.world.faults.order({ at: '/api/room/join_room', code: 1003, message: '你已被踢出该房间' });
  await text(man, HOST).tap();
  await text(man, '你已被踢出该房间').waitFor();
  await man.getByRole('button', { name: '返回' }).tap();
  await text(man, HOST).waitFor();

  // The hall still shows the card after this, so the tap leads to a room that has ended.
  services.world.rooms.close(room()?.id ?? '');
  await text(man, HOST).tap();
  await text(man, '直播已结束，去看看别的房间吧').waitFor();
});
