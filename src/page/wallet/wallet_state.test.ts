import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { wechat } from '#/platform/vendor/wechat';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { certify, type Person } from '../../../sandbox/world/person';
import { ActivityState } from './red_bags/activity_state';
import { ProfitState } from './red_bags/profit_state';
import type { RedBagState } from './red_bags/red_bag_state';
import { WalletState } from './wallet_state';

const page = { view: () => null };
const pages = [
  '/personal/wallet',
  '/personal/profit',
  '/personal/activity/package',
  '/attest',
  '/personal/authentication',
];
let me: Person;
let said: string[];

function enter(gender: 1 | 2, role: 0 | 1) {
  me = as(world.settle(`钱包${Math.random()}`, gender, role));
  certify(me);
  me.face_info = { reality: 1, score: 95 };
  world.withdrawals.accounts.set(me.id, 'anna@mail.cn');
  world.withdrawals.authorized.add(me.id);
}

beforeEach(() => {
  said = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void said.push(String(text)));
  openApp(Object.fromEntries(pages.map((name) => [name, page])), '/personal/wallet');
  enter(2, 1);
});
afterEach(() => world.faults.clear());

const names = () => nav.stack.slice(1).map(({ name }) => name ?? 'dialog');

/** The first tap comes before the server has said whether there is something to sign. */
async function wallet(): Promise<WalletState> {
  const state = new WalletState().begin();
  state.withdraw('gold');
  await vi.waitFor(() => expect(nav.stack.length).toBe(2));
  nav.pop();
  return state;
}

test('only who has signed gets to his wallet, and several taps open one page', async () => {
  const state = await wallet();
  for (const _tap of [1, 2, 3]) state.withdraw('coin');
  await vi.waitFor(() => expect(names()).toEqual(['partner_agreement']));
  nav.pop();
  world.rewards.contracts.add(me.id);
  state.end();
  const signed = await wallet();
  for (const _tap of [1, 2, 3]) signed.withdraw('coin');
  await vi.waitFor(() => expect(names()).toEqual(['/personal/profit']));
  signed.withdraw('gold');
  expect(names()).toEqual(['/personal/profit']);
  signed.end();
});

test('a supervisor holds back earnings, and nothing else', async () => {
  world.rewards.contracts.add(me.id);
  world.withdrawals.unsupervised.add(me.id);
  const state = await wallet();
  state.withdraw('coin');
  await vi.waitFor(() => expect(names()).toEqual(['dialog']));
  nav.pop();
  state.withdraw('gold');
  await vi.waitFor(() => expect(names()).toEqual(['/personal/activity/package']));
  state.end();
});

test('while withdrawals are closed to others, a man hears it and nobody gets through', async () => {
  enter(2, 0);
  Object.assign(DorvZTConfigManager.instance, { withdrawEnable: false });
  const state = await wallet();
  state.withdraw('coin');
  await vi.waitFor(() => expect(names()).toEqual(['dialog']));
  Object.assign(DorvZTConfigManager.instance, { withdrawEnable: true });
  state.end();
});

type Case = [why: string, prepare: (state: never) => void, said: string];
const type = (text: string) => (state: ProfitState) => state.type(text);
const earnings: Case[] = [
  ['is not certified', () => Object.assign(me, { auth_stage: 3 }), '需要先完成身份认证呦～'],
  [
    'has another withdrawal under way',
    () => world.withdrawals.ask(me.id, 'coin', 13),
    '您有一笔提现正在处理中，请到账后再申请提现哦',
  ],
  ['names no amount', type(''), '请输入提现金额'],
  ['wants too little', type('9'), '请输入不少于10的提现金额'],
  ['wants too much', type('51'), '请输入不少于10的提现金额'], // the field has kept a 5
];
const choose = (state: ActivityState, at: number) => {
  const tier = state.tiers[at];
  if (tier) state.select(tier);
};
const redBags: Case[] = [
  ['has not shown his face', () => Object.assign(me, { role: 0, face_info: { reality: 0 } }), '需要先完成身份认证呦～'],
  ['has no WeChat', () => world.withdrawals.authorized.clear(), '请先进行微信授权'],
  ['takes 50 of 12', () => {}, '提现档位大于可提现金额'],
  ['takes a single offer again', () => world.withdrawals.ask(me.id, 'gold', 5), '该档位不可以提现'],
];

test.each([
  ...earnings.map((one) => [...one, () => new ProfitState()] as const),
  ...redBags.map((one) => [...one, () => new ActivityState()] as const),
])('who %s is told so and gets nothing', async (_why, prepare, words, make: () => RedBagState) => {
  const before = make().begin();
  await vi.waitFor(() => expect(before.balance).toBeDefined());
  (prepare as (state: RedBagState) => void)(before);
  const { length } = world.withdrawals.of(me.id, before.from);
  await before.load();
  if (before instanceof ActivityState) choose(before, words.startsWith('提现档位') ? 3 : 0);
  await before.withdrawal.run();
  expect(said.at(-1)).toBe(words);
  expect(world.withdrawals.of(me.id, before.from).length).toBe(length);
  before.end();
});

test('two presses withdraw the chosen amount once', async () => {
  const state = new ActivityState().begin();
  await vi.waitFor(() => expect(state.balance).toBeDefined());
  choose(state, 1);
  await Promise.all([state.withdrawal.run(), state.withdrawal.run()]);
  expect(world.withdrawals.of(me.id, 'gold').map(({ num }) => num)).toEqual([125]);
  expect(state.selected).toBe(state.tiers[0]);
  state.end();
});

test('a withdrawal whose answer was lost is shown as under way, and not made twice', async () => {
  const state = new ProfitState().begin();
  await vi.waitFor(() => expect(state.balance).toBeDefined());
  state.type('20');
  world.faults.order({ at: '/api/payment/applywithdraw', code: -1, isDone: true });
  for (const _tap of [1, 2]) await state.withdrawal.run();
  expect(said.at(-1)).toBe('您有一笔提现正在处理中，请到账后再申请提现哦');
  expect(world.withdrawals.of(me.id, 'coin').map(({ num }) => num)).toEqual([500]);
  state.end();
});

test('whoever leaves WeChat by the phone’s own keys can be led there once more', async () => {
  vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
  const toWechat = vi.spyOn(wechat, 'auth').mockResolvedValue(true); // it answers only who leaves it by its own button
  const state = new ActivityState().begin();
  await vi.waitFor(() => expect(state.balance).toBeDefined());
  for (const times of [1, 2]) {
    void state.conditions.at(-1)?.meet();
    await vi.waitFor(() => expect(toWechat).toHaveBeenCalledTimes(times));
    emiter.emit('back_from_elsewhere');
    await new Promise((done) => setTimeout(done));
  }
  state.end();
});

test('a woman who presses before her wallet is known isn’t told that it holds too little', async () => {
  enter(1, 0);
  const state = new ProfitState().begin();
  await state.withdrawal.run();
  expect(said.at(-1)).toBe('提现成功');
  expect(world.withdrawals.of(me.id, 'coin').map(({ num }) => num)).toEqual([250]);
  state.end();
});
