import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { canShowTopMessagePopTips } from '#/features/chat/alerts';
import * as toasts from '#/utils/toast/toast_util';
import { type TopCard, TopCards } from './top_cards';

vi.mock('./top_card', () => ({ TopCardView: () => null }));

let told: string[];
let dismiss = () => {};
const cards = () => TopCards.instance;

beforeEach(() => {
  vi.useFakeTimers();
  told = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((_, { onDismiss = () => {} } = {}) => {
    dismiss = () => {
      dismiss = () => {};
      onDismiss();
    };
  });
  vi.spyOn(toasts, 'dismissGroupKeyAllToast').mockImplementation(() => dismiss());
});
afterEach(() => registry.delete(TopCards));

const card = (name: string, more: Partial<TopCard> = {}) => {
  const tell = (what: string) => () => void told.push(`${name} ${what}`);
  const onAnswer = { accepted: tell('accepted'), refused: tell('refused'), expired: tell('expired') };
  return { seconds: 9, onShown: tell('shown'), onAnswer, onGone: tell('gone'), ...more } as TopCard;
};
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('one card is shown at a time; only the answer to a request of the user replaces it', async () => {
  expect([1, 2, 3].map((n) => cards().offer(card(`${n}`)))).toEqual([true, false, false]);
  expect(cards().offer(card('answer', { isAwaited: true }))).toBe(true);
  expect([told, canShowTopMessagePopTips()]).toEqual([['1 shown', '1 gone', 'answer shown'], false]);
  await pass(9300); // with the time to slide out
  expect(told.slice(3)).toEqual(['answer expired', 'answer gone']);
  expect([cards().card, canShowTopMessagePopTips()]).toEqual([undefined, true]);
});

test('a card is answered once', async () => {
  cards().offer(card('a'));
  for (const answer of ['refused', 'refused', 'accepted'] as const) cards().answer(answer);
  await pass(20_000);
  expect(told).toEqual(['a shown', 'a refused', 'a gone']);
});
