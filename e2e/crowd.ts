import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { Browser, Page } from 'playwright-core';
import type { startServices } from '../sandbox/services';
import { giftOf } from '../sandbox/world/gifts';
import { tellRoom } from '../sandbox/world/room_messages';
import { RoomMessageCtrlType as Kind } from '../src/control/message/ctrl_types';
import { phone } from './browser';

const VISITORS = 500;
/** Messages a second, and for how many. */
const RATE = 500;
const SECONDS = 10;
/** What each visitor does: he comes, says this many things, and every second one leaves. */
const WORDS = 8;

/** Gifts in a row, a second. */
const COMBOS = 20;
const ROSE = 4;
/** Their effects last longer than it is measured. */
const SCENES = [21, 18, 15, 17];

type Services = Awaited<ReturnType<typeof startServices>>;

/** A live room that has come to rest. */
async function enter(browser: Browser, { world, address }: Services) {
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await page.getByText('夏初见', { exact: true }).filter({ visible: true }).first().tap();
  const audience = page.getByRole('button', { name: /在线用户/ });
  await audience.waitFor();
  await wait(5000);

  const room = world.rooms.with(world.named('陈默')?.id ?? 0);
  if (!room) throw new Error('He is in no room');
  return { page, room, audience };
}

/**
 * A live room in which everybody speaks at once. Gives the page's frames a second without and with them, and how many
 * of the visitors who are there at the end the page doesn't know, or believes to be there still.
 */
export async function crowd(browser: Browser, services: Services) {
  const { world } = services;
  const { page, room, audience } = await enter(browser, services);
  const visitors = Array.from({ length: VISITORS }, (_, i) => world.settle(`来宾${i}`, i % 2 ? 1 : 2).id);
  const acts = visitors.flatMap((from, i) => [
    () => tellRoom(world, room, Kind.joinChatRoom, {}, { from }),
    ...Array.from({ length: WORDS }, (_, n) => () => {
      const extra = { live_id: room.liveId, action_token: '' };
      world.messages.sendRoom(room.id, from, 'RC:TxtMsg', { content: `大家晚上好呀，第${n + 1}次问好`, extra });
    }),
    () => i % 2 && tellRoom(world, room, Kind.leaveChatRoom, {}, { from }),
  ]);

  const count = async () => Number((await audience.getAttribute('aria-label'))?.match(/\d+/)?.[0]);
  const before = await count();
  const idle = await framesOf(page, SECONDS / 2);
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts, RATE)]);
  await wait(2000);
  const lost = Math.abs((await count()) - before - VISITORS / 2);
  const after = await framesOf(page, SECONDS / 2);
  await page.context().close();
  return { idle: (idle + after) / 2, busy, lost };
}

/** Five people give one rose after the other, while effects fill the screen. Gives the frames a second without and with them. */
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

/** So many a second. A late turn makes up for what is due. */
async function perform(acts: (() => unknown)[], rate: number) {
  const start = performance.now();
  for (let done = 0; done < acts.length; await wait(10)) {
    const due = Math.min(acts.length, ((performance.now() - start) / 1000) * rate);
    while (done < due) acts[done++]?.();
  }
}

const framesOf = (page: Page, seconds: number) =>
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
