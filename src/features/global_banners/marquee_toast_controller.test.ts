import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import * as config from '#/control/config/user_config_manager';
import { globalFloatMsgQueue, queueBanner } from '#/control/message/banner_queue';
import { GlobalFloatMsgLottery, GlobalFloatMsgPreventFraud, GlobalFloatMsgRecharge } from '#/model/global_float_msg';
import { MarqueeToastController } from './marquee_toast_controller';

const [home, room] = [{ name: 'home' }, { name: 'room' }];
const player = () => MarqueeToastController.instance;
const seen = () =>
  [home, room].map((place) => {
    const banner = player().playingAt(place);
    return banner instanceof GlobalFloatMsgRecharge ? banner.rechargeAmount : banner?.type;
  });
const recharge = (rechargeAmount: number) => queueBanner(new GlobalFloatMsgRecharge({ rechargeAmount }));
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  registry.delete(MarqueeToastController);
  globalFloatMsgQueue.length = 0;
});

test('banners play one after the other; an urgent one comes next, and takes none with it', async () => {
  player().addPlace(home);
  await pass(500);
  for (const amount of [1, 2]) recharge(amount);
  queueBanner(new GlobalFloatMsgPreventFraud(), true);
  const turns = [seen()[0]];
  for (let i = 0; i < 3; i++) {
    await pass(8000);
    turns.push(seen()[0]);
  }
  expect(turns).toEqual([1, 'preventFraud', 2, undefined]);
  recharge(3);
  expect(seen()[0]).toBe(3);
});

test('only the topmost page plays, and each page begins with a banner of its own', async () => {
  player().addPlace(home);
  await pass(500);
  for (const amount of [1, 2, 3]) recharge(amount);
  const leave = player().addPlace(room);
  expect(seen()).toEqual([undefined, undefined]);
  await pass(500);
  expect(seen()).toEqual([undefined, 2]);
  leave();
  await pass(500);
  expect(seen()).toEqual([3, undefined]);
});

test('what waited five minutes is dropped, and what mustn’t be seen takes no turn', async () => {
  vi.spyOn(config, 'isProfitHidden').mockReturnValue(true);
  for (let i = 0; i < 1000; i++) recharge(i);
  await pass(5 * 60_000 + 1);
  queueBanner(new GlobalFloatMsgLottery());
  recharge(7);
  expect(globalFloatMsgQueue.length).toBe(2);
  player().addPlace(home);
  await pass(500);
  expect(seen()[0]).toBe(7);
});
