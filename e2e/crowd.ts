import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { Browser, Page } from 'playwright-core';
import { giftOf } from '../sandbox/world/gifts';
import { announceGift } from '../sandbox/world/headlines';
import { tellRoom } from '../sandbox/world/room_messages';
import { wishesOf } from '../sandbox/world/wishes';
import { RoomMessageCtrlType as Kind } from '../src/control/message/ctrl_types';
import { guideHost, phone } from './browser';
import type { Services } from './services';

const HOST = '红娘晓月';
const VISITORS = 500;
/** Messages a second, and for how many. */
const RATE = 500;
const SECONDS = 10;
/** Messages of each visitor. All visitors come before them, and every second one leaves after them. */
const WORDS = 8;

/** Gifts in a row, a second. */
const COMBOS = 20;
const ROSE = 4;
/** Gifts whose effects last longer than the measurement. */
const SCENES = [21, 18, 15, 17];

/** Banners for all users, a second. */
const HEADLINES = 50;

/** Changes of wishes, ranks and activities, a second. */
const NEWS = 100;

/** A viewer in a live room, once it is loaded. */
async function enter(browser: Browser, { world, address }: Services) {
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await page.getByText('夏初见', { exact: true }).filter({ visible: true }).first().tap();
  await page.getByText(/^粉丝团 \d+人$/).waitFor();
  await wait(5000);
  return { page, room: roomOf(world, '陈默') };
}

/** A host in her live room, who sees the number of viewers. */
async function lead(browser: Browser, { world, address }: Services) {
  const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: HOST })}`, { isBuilt: true });
  const button = (name: string) => page.getByRole('button', { name }).filter({ visible: true }).first();
  await page.getByText(HOST, { exact: true }).tap();
  await guideHost(page);
  await button('我要开播').tap();
  await page.getByText('开启直播', { exact: true }).tap();
  await button('连麦管理').waitFor();
  await wait(5000);
  return { page, room: roomOf(world, HOST), audience: page.getByRole('button', { name: /在线用户/ }) };
}

function roomOf(world: Services['world'], name: string) {
  const room = world.rooms.with(world.named(name)?.id ?? 0);
  if (!room) throw new Error(`${name} is in no room`);
  return room;
}

/**
 * A live room in which everybody speaks at once. Returns the frames a second without and with them, and by how many the
 * number of viewers is wrong at the end.
 */
export async function crowd(browser: Browser, services: Services) {
  const { world } = services;
  const { page, room, audience } = await lead(browser, services);
  const visitors = Array.from({ length: VISITORS }, (_, i) => world.settle(`来宾${i}`, i % 2 ? 1 : 2).id);
  const say = (from: number, content: string) => {
    const extra = { live_id: room.liveId, action_token: '' };
    world.messages.sendRoom(room.id, from, 'RC:TxtMsg', { content, extra });
  };
  const acts = [
    ...visitors.map((from) => () => tellRoom(world, room, Kind.joinChatRoom, {}, { from })),
    ...Array.from({ length: WORDS }, (_, n) =>
      visitors.map((from) => () => say(from, `大家晚上好呀，第${n + 1}次问好`)),
    ).flat(),
    ...visitors.filter((_, i) => i % 2).map((from) => () => tellRoom(world, room, Kind.leaveChatRoom, {}, { from })),
  ];

  const count = async () =>
    (await audience.isVisible()) ? Number((await audience.getAttribute('aria-label'))?.match(/\d+/)?.[0]) : 0;
  const before = await count();
  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts, RATE)]);
  await wait(2000);
  const lost = Math.abs((await count()) - before - VISITORS / 2);
  const after = await framesOf(page, SECONDS / 2);
  await page.context().close();
  return { idle: (idle + after) / 2, busy, lost };
}

/** Five people give roses in a row while effects fill the screen. Returns the frames a second without and with them. */
export async function shower(browser: Browser, services: Services) {
  const { world } = services;
  const { page, room } = await enter(browser, services);
  const givers = Array.from({ length: 5 }, (_, i) => world.settle(`送礼${i}`, 1).id);
  const give = (id: number, from: number | undefined, gift_count: number) => {
    const extra = { gift: JSON.stringify(giftOf(id)), gift_count, recipient_id: room.owner, uuid: randomUUID() };
    tellRoom(world, room, Kind.sendGift, extra, { from, target: room.owner });
  };
  const roses = Array.from({ length: SECONDS * COMBOS }, (_, n) => () => {
    give(ROSE, givers[n % givers.length], Math.floor(n / givers.length) + 1);
  });

  const idle = await framesOf(page, SECONDS / 2);
  for (const id of SCENES) give(id, givers[0], 1);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(roses, COMBOS)]);
  await page.context().close();
  return { idle, busy };
}

/**
 * The host's wishes and ranks change, and activities are announced. Returns the frames a second without and with them.
 */
export async function news(browser: Browser, services: Services) {
  const { world } = services;
  const { page, room } = await enter(browser, services);
  const [wish] = wishesOf(world, room.owner);
  const tell = [
    (n: number) => {
      const changed_value = { ...wish, expect_num: 9999, current_num: n };
      tellRoom(world, room, Kind.wishListStatusChanged, { user_id: room.owner, changed_type: 2, changed_value });
    },
    (n: number) => {
      const weekly = JSON.stringify({ receive_rank: 1 + (n % 90) });
      const daily = { receive_rank: 2 + (n % 90), receive_last_gap: n };
      tellRoom(world, room, Kind.refreshHostInfo, { weekly_gift_rank: weekly, daily_gift_rank: daily });
    },
    (n: number) =>
      tellRoom(world, room, Kind.liveRoomActivityMessage, {
        title: `第${n}轮活动`,
        content: '快来参加',
        dismiss_second: 1,
      }),
  ];
  const acts = Array.from({ length: SECONDS * NEWS }, (_, n) => () => tell[n % tell.length]?.(n));

  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts, NEWS)]);
  await page.context().close();
  return { idle, busy };
}

/** Banners come on the home page. Returns the frames a second without and with them. */
export async function headlines(browser: Browser, { world, address }: Services) {
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await page.getByText('夏初见', { exact: true }).filter({ visible: true }).first().waitFor();
  await wait(5000);
  const [host] = world.rooms.all();
  const [giver, gift] = [world.named('苏念')?.id ?? 0, giftOf(ROSE)];
  const acts = Array.from({ length: SECONDS * HEADLINES }, (_, n) => () => {
    if (host && gift) announceGift(world, giver, host.owner, gift, 1000 + n);
  });

  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts, HEADLINES)]);
  await page.context().close();
  return { idle, busy };
}

/** Calls `rate` of the functions a second, and makes up for delays. */
export async function perform(acts: (() => unknown)[], rate: number) {
  const start = performance.now();
  for (let done = 0; done < acts.length; await wait(10)) {
    const due = Math.min(acts.length, ((performance.now() - start) / 1000) * rate);
    while (done < due) acts[done++]?.();
  }
}

export const framesOf = (page: Page, seconds: number) =>
  page.evaluate(
    (ms) =>
      new Promise<number>((done) => {
        const start = performance.now();
        let frames = 0;
        const next = () => {
          const passed = performance.now() - start;
          if (passed >= ms) return done((frames * 1000) / passed);
          frames++;
          requestAnimationFrame(next);
        };
        requestAnimationFrame(next);
      }),
    seconds * 1000,
  );
