/*
 * Tests when the bag of gifts for new men is offered, and how its remaining time is written. The
 * dialog is replaced by a mock whose promise stays pending until a test closes it, so the manager
 * sees a bag that is still open. The tests read the labels passed to that mock to learn which
 * place showed a bag.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { registry } from '#/base/controller';
import { openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { dateTimeText } from '#/utils/time_util';
import { as, world } from '../../../../sandbox/test_services';
import { showGiftBag, timeLeftText } from './gift_bag_pop';
import { giftBags, type ShowWhere } from './new_user_introduce_manager';

// Only the dialog is replaced. The rest of the module stays real, because timeLeftText is tested
// from it.
vi.mock('./gift_bag_pop', async (original) => ({ ...(await original<object>()), showGiftBag: vi.fn() }));

const shown = () => vi.mocked(showGiftBag).mock.calls.map(([, { enterLabel }]) => enterLabel);
const show = (where: ShowWhere) => giftBags().showNewUserIntroduceGiftBag(where);
/**
 * Set by each shown bag. Calling it ends the latest one, as if the user had closed it.
 */
let close = () => {};
let count = 0;

beforeEach(() => {
  registry.clear();
  openApp({ '/': { view: () => null } }, '/');
  // The counter gives each test a user with a name of its own.
  as(world.register(`新来的${++count}`, 2));
  vi.mocked(showGiftBag)
    .mockReset()
    .mockImplementation(() => new Promise((done) => (close = () => done(undefined))));
});

// 90,060 seconds are 86,400 + 3,600 + 60, so one of each unit. 58 seconds are less than a minute
// but not yet the end, so they give zeros.
test.each([
  [90_060, '1天1小时1分钟'],
  [58, '0天0小时0分钟'],
  [0, '倒计时结束'],
  [-5, '倒计时结束'],
])('%i seconds are left', (seconds, text) => {
  expect(timeLeftText(seconds)).toBe(text);
});

test('two places that ask at once show one bag', async () => {
  const ask = activityAction.doGetNewUserChargeGiftBagInfo.bind(activityAction);
  let answered: Promise<unknown> = Promise.resolve(); // answered in turn: the first to ask shows the bag
  // Each answer waits for the one before it, which keeps the two requests below in the order in
  // which they were made.
  vi.spyOn(activityAction, 'doGetNewUserChargeGiftBagInfo').mockImplementation(() => {
    const answer = answered.then(ask);
    answered = answer;
    return answer;
  });
  void show('firstOpenBalancePage');
  void show('messagePage');
  await vi.waitFor(() => expect(shown()).toEqual(['balance']));
  // The first bag is still open, so this call must end without showing another.
  await show('messagePage');
  expect(shown()).toHaveLength(1);
  close();
  // Lets the work that waits for the closed dialog finish before the next place asks.
  await new Promise((done) => setTimeout(done));
  void show('messagePage');
  await vi.waitFor(() => expect(shown()).toEqual(['balance', 'pendant']));
  expect(giftBags().isNeedShowGiftBag('firstOpenBalancePage')).toBe(false); // once a day
});

test('the server can leave the button in rooms out', async () => {
  const answer = new ApiResponse<Json>(0, '', { need_trigger: -1 });
  vi.spyOn(activityAction, 'doGetNewUserChargeGiftBagInfo').mockResolvedValue(answer);
  await giftBags().load();
  expect(giftBags().bag).toBeUndefined();
  // The bag for the button in rooms is missing, but the message page still offers its own.
  void show('messagePage');
  await vi.waitFor(() => expect(shown()).toEqual(['pendant']));
});

test('it is for men in their first days', () => {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) throw Error('nobody');
  const since = (days: number) => {
    me.registerTime = dateTimeText(Date.now() - days * 86_400_000);
    return giftBags().isNeedShowGiftBag('messagePage');
  };
  // The limit lies between these two: three days after registering is early enough, four is too
  // late.
  expect([since(3), since(4)]).toEqual([true, false]);
  me.registerTime = '';
  expect(giftBags().isNeedShowGiftBag('messagePage')).toBe(true);
  me.gender = Gender.female;
  expect(giftBags().isNeedShowGiftBag('messagePage')).toBe(false);
});
