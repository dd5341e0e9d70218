/*
 * Checks the prices, ratios, titles and keys that offers, rewards, tasks and question cards derive
 * from server data, and what they hold when that data is empty.
 */
import { expect, test } from 'vitest';
import { FirstPayGiftModel } from './first_charge';
import { RewardContionModel, RewardSkyDownModel } from './reward';
import { KeyTask } from './task';
import { TasteQuestionCardModel } from './taste_question';
import { UserVipOrderNumModal, VipChargeModel } from './vip';

test.each([
  [1990, '19.9'],
  [2000, '20.0'],
  [1995, '19.95'],
])('%i fen are shown as %s', (price_amount, price) => {
  expect(VipChargeModel.fromJson({ price_amount }).price).toBe(price);
});

// 1 of 100 gives 0.05 rather than 0.01, while 0 stays 0 and 150 of 100 stops at a full bar.
test.each([
  [0, 100, 0],
  [1, 100, 0.05],
  [50, 100, 0.5],
  [150, 100, 1],
])('%i of %i fills the bar to %d', (process, contion, ratio) => {
  expect(RewardContionModel.fromJson({ process, contion }).ratio).toBe(ratio);
});

// The full-width comma parts the titles. A third part is dropped, and without a comma even the
// single part isn't used.
test.each([
  ['加油，你可以，真的', ['加油', '你可以']],
  ['加油', ['', '']],
  ['', ['', '']],
])('The task "%s" has the titles %j', (task_desc, titles) => {
  expect(KeyTask.fromJson({ task_desc }).titles).toEqual(titles);
});

test('An answered card is a copy with the same key', () => {
  const card = TasteQuestionCardModel.fromJson({ id: 7, send_time: 89, answers: [{ id: 2, text: '海边' }] });
  const answer = card.answeredWith(2);
  expect(answer.toJson()).toEqual({ ...card.toJson(), other_question: 2, type: 1 });
  // The key joins id 7 and send time 89; the first card keeps type 0 because answering leaves it
  // untouched.
  expect([card.type, card.key, answer.key]).toEqual([0, '789', '789']);
});

test('Placeholders differ from what an empty answer gives', () => {
  expect([new RewardSkyDownModel().progress, RewardSkyDownModel.fromJson({}).progress]).toEqual([0, 1]);
  expect([new UserVipOrderNumModal().date, UserVipOrderNumModal.fromJson({}).date]).toEqual(['无', '']);
  // toEqual passes over undefined keys, so items may be present but undefined here; an empty list,
  // however, is kept.
  expect(FirstPayGiftModel.fromJson({}).toJson()).toEqual({ bag_id: null, original_price: null });
  expect(FirstPayGiftModel.fromJson({ items: [] }).toJson()).toHaveProperty('items', []);
});
