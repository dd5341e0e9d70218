import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { payAction } from '#/api/pay_action';
import { registry } from '#/base/controller';
import { nav } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { CtrlContent } from '#/control/message/contents';
import { giftTagManager } from '#/features/gifts/club_gift_tags';
import { FreeGiftController } from '#/features/gifts/free_gift_controller';
import * as charging from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { imClient } from '#/platform/im/im_client';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../../sandbox/test_services';
import { giftOf } from '../../../../sandbox/world/gifts';
import { ChatGiftPanel } from './chat_gift_panel';

const [anna, ben] = [100021, 100059];
const LETTER = 9;
const club = new Group({ gid: 3001, owner: new UserBase({ uid: 100001 }) });

const toast = vi.fn();
const charge = vi.fn();
/** Gifts of which the chat was told. */
let told: { to: string; of: number; gift: number }[];
let panel: ChatGiftPanel;

beforeEach(() => {
  as({ id: anna, gender: 2 });
  payAdapter.clear();
  told = [];
  toast.mockReset();
  charge.mockReset();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast);
  vi.spyOn(charging, 'showChargeDialog').mockImplementation(charge);
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, to, content) => {
    if (content instanceof CtrlContent) {
      const { gift } = JSON.parse(content.extra ?? '{}');
      told.push({ to, of: Number(content.target), gift: JSON.parse(gift).id });
    }
    return null;
  });
});
afterEach(() => {
  panel.end();
  registry.clear();
});

async function open(tab = Tab.normal, group?: Group, to = ben) {
  panel = new ChatGiftPanel(new UserInfo({ id: to }), group).begin();
  panel.open(tab);
  await vi.waitFor(() => expect([panel.gifts.length, panel.wall.pack.gifts.length].every(Boolean)).toBe(true));
  return panel;
}
const named = (name: string) => panel.gifts.find((gift) => gift.name === name) as GiftModel;
const diamonds = () => world.money.of(anna, 'diamond').num;

test('a tap gives: the two read of it, and it is paid', async () => {
  const before = diamonds();
  await open();
  await Promise.all([panel.tapGift(named('玫瑰')), panel.tapGift(named('玫瑰'))]); // two taps, two roses
  expect([told, before - diamonds()]).toEqual([Array(2).fill({ to: `${ben}`, of: ben, gift: 4 }), 20]);
});

test('in a group, all read what the chosen member got', async () => {
  const sent = vi.spyOn(giftAction, 'sendGiftInChat');
  await open(Tab.normal, club);
  panel.sendTo(new UserInfo({ id: 100023 }));
  await panel.tapGift(named('玫瑰'));
  expect(told).toEqual([{ to: '3001', of: 100023, gift: 4 }]);
  expect(sent.mock.calls[0]?.[2]).toEqual({ type: 3, source: 0 });
});

test('the owner of a club gives nothing to herself: she is asked for a member first', async () => {
  const ask = vi.spyOn(nav, 'push').mockResolvedValue(new UserInfo({ id: ben }));
  await open(Tab.normal, club, anna);
  await panel.tapGift(named('玫瑰'));
  expect([told, ask.mock.calls.length]).toEqual([[], 1]);
  await panel.tapGift(named('玫瑰'));
  expect([told, ask.mock.calls.length]).toEqual([[{ to: '3001', of: ben, gift: 4 }], 1]);
});

test('the chat tells of what was drawn, not of the box', async () => {
  await open();
  const box = named('幸运盒');
  await panel.tapGift(box);
  expect(told).toHaveLength(1);
  expect(told[0]?.gift).not.toBe(box.id);
});

test('a club’s free gift leaves the backpack, and every page of its chat knows', async () => {
  const free = world.backpacks.of(anna).find(({ num }) => num === 1)?.gift;
  vi.spyOn(DorvZTConfigManager.instance, 'cornerFreeGiftId', 'get').mockReturnValue(free?.id ?? 0);
  const openPage = async () => {
    await new Promise((next) => setTimeout(next, 2)); // tags tell the pages apart by the time
    return registry.put(new FreeGiftController(), giftTagManager.createTag(3001));
  };
  const pages = [await openPage(), await openPage()];
  await vi.waitFor(() => expect(pages.map(({ freeGift }) => freeGift.giftNum)).toEqual([1, 1]));
  await open(Tab.bag, club);
  await panel.tapGift(named(free?.name ?? ''));
  expect([named(free?.name ?? ''), ...pages.map(({ freeGift }) => freeGift.giftNum)]).toEqual([undefined, 0, 0]);
});

test('the last one, of which every answer was lost, is shown in the chat with the next tap', async () => {
  const { sendGiftInChat } = giftAction;
  const letter = giftOf(LETTER);
  if (letter) world.backpacks.put(anna, letter, 1);
  await open(Tab.bag);
  const gift = panel.gifts.find(({ id }) => id === LETTER) as GiftModel;
  vi.spyOn(giftAction, 'getPackList').mockResolvedValueOnce(undefined);
  const send = vi.spyOn(giftAction, 'sendGiftInChat').mockImplementation(async (...present) => {
    await sendGiftInChat(...present);
    return new ApiResponse(-1);
  });
  for (const _tap of [1, 2]) await panel.tapGift(gift);
  expect([told, send.mock.calls.length]).toEqual([[{ to: `${ben}`, of: ben, gift: LETTER }], 1]);
});

const refusing = (code: number, words?: string) => () =>
  vi.spyOn(giftAction, 'sendGiftInChat').mockResolvedValue(new ApiResponse(code, words));

test.each<[why: string, tab: Tab, gift: string, prepare: () => unknown, words: string[], sheets: number]>([
  ['it is too dear', Tab.normal, '火箭', () => {}, [], 1],
  ['the server says that it is too dear', Tab.normal, '玫瑰', refusing(303), [], 1],
  ['the server refuses it', Tab.normal, '玫瑰', refusing(5, '礼物已下架'), ['礼物已下架'], 0],
  ['the backpack has no more', Tab.bag, '小心心', refusing(303), ['该礼物数量不足'], 0],
  ['the server refuses what he has', Tab.bag, '小心心', refusing(5, '?'), ['送礼失败'], 0],
  ['he isn’t noble enough', Tab.noble, '王冠', () => {}, ['需要子爵及以上贵族方可赠送'], 0],
])('the chat hears nothing where %s', async (_why, tab, gift, prepare, words, sheets) => {
  prepare();
  await open(tab);
  await panel.tapGift(named(gift));
  expect([told, toast.mock.calls.flat(), charge.mock.calls.length]).toEqual([[], words, sheets]);
});

test('where nobody knows the balance, the server decides', async () => {
  vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(new ApiResponse<unknown[]>(-1));
  await open();
  await panel.tapGift(named('玫瑰'));
  expect(told).toHaveLength(1);
});
