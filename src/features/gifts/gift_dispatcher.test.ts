/*
 * Checks the order and timing of the effect queue under fake timers. Receivers write a line to a
 * shared list when an effect begins and another when it ends, and the tests compare that list
 * after moving the clock by exact amounts. Each test starts with a new queue and an empty list.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { EffectType, GiftDispatcher } from './gift_dispatcher';

let queue: GiftDispatcher;
let said: string[];
const { fullScreen: type } = EffectType;

beforeEach(() => {
  vi.useFakeTimers();
  queue = new GiftDispatcher().begin();
  said = [];
});

/** Shows each effect for `ms` milliseconds. */
const shows = (who: string, ms: number) => async (item: { giftData?: unknown }) => {
  said.push(`${who}+${item.giftData}`);
  await new Promise((end) => setTimeout(end, ms));
  said.push(`${who}-${item.giftData}`);
};

test('the next effect begins when all receivers have finished the last one', async () => {
  queue.registerGiftModelReceiver(type, shows('a', 1000));
  const end = queue.registerGiftModelReceiver(type, shows('b', 2000));
  queue.enqueue({ type, giftData: 1 });
  expect(said).toEqual(['a+1', 'b+1']); // at once
  // No receiver is registered for this type, so there is nothing to wait for: it takes its turn
  // and leaves no line.
  queue.enqueue({ type: EffectType.drawn, giftData: 'nobody shows it' });
  queue.enqueue({ type, giftData: 2 });
  await vi.advanceTimersByTimeAsync(1999);
  expect(said).toEqual(['a+1', 'b+1', 'a-1']);
  // Unregisters b one millisecond before its effect ends. The queue copied its receivers when
  // effect 1 began, so b still finishes that one, but effect 2 goes to a alone.
  end();
  await vi.advanceTimersByTimeAsync(1);
  expect(said.slice(3)).toEqual(['b-1', 'a+2']);
});

test('an effect that fails or never ends does not stop the next one', async () => {
  queue.registerGiftModelReceiver(type, () => {
    throw new Error('broken');
  });
  queue.registerGiftModelReceiver(type, ({ giftData }) => (giftData === 1 ? new Promise(() => {}) : said.push('next')));
  queue.enqueue({ type, giftData: 1 });
  queue.enqueue({ type, giftData: 2 });
  // Equals LONGEST, the moment at which the queue gives up on the promise that never settles.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(said).toEqual(['next']);
});

test('effects wait while the app is in the background, and for one interlude', async () => {
  queue.registerGiftModelReceiver(type, shows('a', 10));
  Dadavav.instance.appLifecycleState = 'paused';
  queue.enqueue({ type, giftData: 1 });
  queue.enqueue({ type, giftData: 2 });
  // Set after both effects were queued, yet in time, as neither has been taken out. The queue
  // clears it before calling it, so it comes before effect 1 and not again before effect 2.
  queue.beforeNextDispatch = () => said.push('interlude');
  expect(said).toEqual([]);
  Dadavav.instance.appLifecycleState = 'resumed';
  emiter.emit('app_lifecycle_resumed');
  await vi.advanceTimersByTimeAsync(20);
  expect(said).toEqual(['interlude', 'a+1', 'a-1', 'a+2', 'a-2']);
});
