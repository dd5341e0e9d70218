import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { screen } from '#/base/screen';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { Scrawl } from '#/model/scrawl';
import * as pictures from '#/platform/picture';
import { EffectType, GiftDispatcher } from '../gift_dispatcher';
import { getEachItemRealCostTime, PlayScrawlGiftController } from './play_scrawl';
import { readScrawl } from './read_scrawl';

let queue: GiftDispatcher;
let player: PlayScrawlGiftController;
const measure = vi.fn(async (address: string) => (address.includes('gone') ? undefined : { width: 108, height: 108 }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(pictures, 'measurePicture').mockImplementation(measure);
  DorvZTConfigManager.instance.scrawlGiftPlayOnOff = true;
  queue = new GiftDispatcher().begin();
  player = new PlayScrawlGiftController(queue).begin();
});
afterEach(() => {
  player.end();
  queue.end();
});

const drawing = (count: number, giftIcon = 'rose.png'): Scrawl => ({
  price: count,
  screenWidth: screen.width / 2,
  screenHeight: 0,
  points: Array.from({ length: count }, (_, i) => ({ dx: i, dy: i, giftId: 1, giftIcon, price: 1 })),
});
const play = (scrawl: Scrawl) => queue.enqueue({ type: EffectType.drawn, scrawl });
const later = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('drawings and gifts play one after the other, each gift of a drawing at its time', async () => {
  const gift = vi.fn();
  queue.registerGiftModelReceiver(EffectType.fullScreen, gift);
  play(drawing(10));
  queue.enqueue({ type: EffectType.fullScreen });
  await later(250);
  expect([player.currentCount, player.scale]).toEqual([5, { across: 2, down: 1 }]);
  await later(300);
  expect([player.currentCount, player.isDrawn]).toEqual([10, true]);
  await later(990);
  expect(gift).not.toHaveBeenCalled();
  await later(20);
  expect([gift.mock.calls.length, player.currentScrawl]).toEqual([1, undefined]);
});

test('large drawings are drawn faster', () => {
  expect([24, 25, 50, 75, 90, 120, 150, 151].map(getEachItemRealCostTime)).toEqual([50, 45, 43, 40, 35, 30, 30, 50]);
});

test('a drawing without its picture, or while drawings are switched off, is skipped', async () => {
  play(drawing(10, 'gone.png'));
  play(drawing(20));
  await later(10);
  expect(player.currentScrawl?.points).toHaveLength(20);
  DorvZTConfigManager.instance.scrawlGiftPlayOnOff = false;
  play(drawing(30));
  await later(5000);
  expect([player.currentScrawl, queue.isPlaying]).toEqual([undefined, false]);
});

test('a room that is left ends its drawing', async () => {
  play(drawing(100));
  await later(500);
  player.end();
  await later(0);
  expect(queue.isPlaying).toBe(false);
  expect(vi.getTimerCount()).toBe(0);
});

test('a message costs only what is wrong with it', () => {
  const gifts = [{ id: 1, icon: 'rose.png', price: 9 }];
  const coord = [{ id: 1, dx: 5, dy: 6 }, { id: 2, dx: 7.5, dy: 8 }, { id: 1, dx: 'far' }, null];
  expect(readScrawl({ price: 9, screen_width: 300, gifts, coord })).toEqual({
    price: 9,
    screenWidth: 300,
    screenHeight: 0,
    points: [
      { dx: 5, dy: 6, giftId: 1, giftIcon: 'rose.png', price: 9 },
      { dx: 7.5, dy: 8, giftId: 2, giftIcon: '', price: 0 },
    ],
  });
});
