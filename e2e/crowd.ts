import { setTimeout as wait } from 'node:timers/promises';
import type { Browser, Page } from 'playwright-core';
import type { startServices } from '../sandbox/services';
import { tellRoom } from '../sandbox/world/room_messages';
import { RoomMessageCtrlType as Kind } from '../src/control/message/ctrl_types';
import { phone } from './browser';

const VISITORS = 500;
/** Messages a second, and for how many. */
const RATE = 500;
const SECONDS = 10;
/** What each visitor does: he comes, says this many things, and every second one leaves. */
const WORDS = 8;

/**
 * A live room in which everybody speaks at once. Gives the page's frames a second without and with them, and how many
 * of the visitors who are there at the end the page doesn't know, or believes to be there still.
 */
export async function crowd(browser: Browser, { world, address }: Awaited<ReturnType<typeof startServices>>) {
  const page = await phone(browser, `${address}?lab=home`, { isBuilt: true });
  await page.getByText('陈默', { exact: true }).tap();
  await page.getByText('夏初见', { exact: true }).filter({ visible: true }).first().tap();
  const audience = page.getByRole('button', { name: /在线用户/ });
  await audience.waitFor();
  await wait(5000);

  const room = world.rooms.with(world.named('陈默')?.id ?? 0);
  if (!room) throw new Error('He is in no room');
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
  const [busy] = await Promise.all([framesOf(page, SECONDS), perform(acts)]);
  await wait(2000);
  const lost = Math.abs((await count()) - before - VISITORS / 2);
  const after = await framesOf(page, SECONDS / 2);
  await page.context().close();
  return { idle: (idle + after) / 2, busy, lost };
}

/** A late turn makes up for what is due. */
async function perform(acts: (() => unknown)[]) {
  const start = performance.now();
  for (let done = 0; done < acts.length; await wait(10)) {
    const due = Math.min(acts.length, ((performance.now() - start) / 1000) * RATE);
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
