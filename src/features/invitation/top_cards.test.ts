import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { canShowTopMessagePopTips } from '#/features/chat/alerts';
import type { RoomController } from '#/features/room/room_controller';
import { CALL_GROUP, showToast } from '#/utils/toast/toast_overlay';
import * as toasts from '#/utils/toast/toast_util';
import { type TopCard, TopCards } from './top_cards';

vi.mock('./top_card', () => ({ TopCardView: () => null }));

let told: string[];
let slideOut: () => void;
const cards = () => TopCards.instance;

beforeEach(() => {
  vi.useFakeTimers();
  told = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((_, { onDismiss = () => {} } = {}) => {
    slideOut = onDismiss;
  });
});
afterEach(() => registry.delete(TopCards));

const card = (name: string, more: Partial<TopCard> = {}) => {
  const tell = (what: string) => () => void told.push(`${name} ${what}`);
  const onAnswer = { accepted: tell('accepted'), refused: tell('refused'), expired: tell('expired') };
  return { seconds: 9, onShown: tell('shown'), onAnswer, onGone: tell('gone'), ...more } as TopCard;
};
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('of five at once one is shown; the answer that the user waits for comes next', async () => {
  expect([1, 2, 3, 4].map((n) => cards().offer(card(`${n}`)))).toEqual([true, false, false, false]);
  expect(cards().offer(card('answer', { isAwaited: true }))).toBe(true);
  expect(canShowTopMessagePopTips()).toBe(false);
  await pass(9000);
  slideOut();
  expect(told).toEqual(['1 shown', '1 expired', '1 gone', 'answer shown']);
  cards().answer('accepted');
  await pass(0);
  slideOut();
  expect([told.at(-2), cards().card, canShowTopMessagePopTips()]).toEqual(['answer accepted', undefined, true]);
});

test('an answer that the user waits for goes before a card that nobody has seen yet', async () => {
  const room = { attention: { whenFree: () => () => {}, prompted: () => {} } } as unknown as RoomController;
  cards().offer(card('unseen'), room);
  cards().offer(card('answer', { isAwaited: true }), room);
  expect(told).toEqual(['unseen gone', 'answer shown']);
});

test('an answer that the user waits for comes after a call that rings', async () => {
  showToast({ view: null, groupKey: CALL_GROUP, duration: 20_000, slides: false });
  cards().offer(card('answer', { isAwaited: true }));
  await pass(20_000);
  expect(told).toEqual([]);
  await pass(2000);
  expect(told).toEqual(['answer shown']);
});

test('it is answered once, however often somebody taps or pushes', async () => {
  cards().offer(card('a'));
  for (const answer of ['refused', 'refused', 'accepted'] as const) cards().answer(answer);
  await pass(20_000);
  expect(told).toEqual(['a shown', 'a refused']);
});

test('it waits until the user looks at his room, and goes with the page, without an answer', async () => {
  let come = () => {};
  const whenFree = vi.fn((then: () => void) => {
    come = then;
    return () => {};
  });
  const room = { attention: { whenFree, prompted: vi.fn() } } as unknown as RoomController;
  cards().offer(card('late'), room);
  await pass(60_000);
  expect(told).toEqual(['late gone']);
  cards().offer(card('a'), room);
  come();
  cards().close();
  slideOut();
  expect(told.slice(1)).toEqual(['a shown', 'a gone']);
  expect(room.attention.prompted).toHaveBeenCalledTimes(2);
});
