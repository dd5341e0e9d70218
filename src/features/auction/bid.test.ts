/*
 * Checks how a bid is split between the bag and diamonds, and what the room is told of it. The
 * stubs play the server: `held` and `diamonds` are what the user owns, and `send` decides the
 * answer to each payment. `sent` then lists the payments that were requested and `told` the
 * numbers announced, so a test can compare what was paid with what was said.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { giftAction } from '#/api/gift_action';
import { payAction } from '#/api/pay_action';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import * as charging from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { bidding } from './bid';
import { AuctionSendGiftController, objectionToCount } from './bid_choice';

const STAR = 7;
const rose = new GiftModel({ id: 4, name: '玫瑰', price: 10 });
const given = () => new ApiResponse(0, '', { stat: 1 }, { data: { stat: 1 } });
const refused = () => new ApiResponse(1103, '背包礼物数量不足');
/**
 * The error code is 0, but nothing confirms the gift, so this must not count as given.
 */
const missed = () => new ApiResponse(0, '', { list: [] }, { data: { list: [] } });
/**
 * Leaves open whether the gift was given, which is why nothing more may be paid after it.
 */
const lost = () => new ApiResponse(-1);

let services: ReturnType<typeof testServices>;
/**
 * Both are read when the stubs are called, so a test has to set them before it enters the room,
 * which loads the bag.
 */
let held: number;
let diamonds: number;
const send = vi.fn<(param: { giftSource: number }) => ApiResponse>();
const charge = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 5, nick: '陈默', session: 's' });
  services = testServices();
  testPhone();
  payAdapter.clear();
  [held, diamonds] = [3, 1000];
  send.mockReset().mockImplementation(given);
  charge.mockReset();
  vi.spyOn(charging, 'showChargeDialog').mockImplementation(charge);
  vi.spyOn(giftAction, 'getPackList').mockImplementation(async () => [rose.copy({ giftNum: held, giftExpire: 99 })]);
  vi.spyOn(payAction, 'doQueryUserBill').mockImplementation(
    async () => new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamonds }]),
  );
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockResolvedValue(
    new ApiResponse(0, '', {
      record_id: 'r_1',
      role: { auctioneer: { id: STAR, nick: '苏念' } },
      lot: { goods: 'g', expire: 60, gift: rose.toJson(), gear: [1, 10] },
    }),
  );
  // Passes through `send`, so a test can change a single answer with `mockImplementationOnce` and
  // leave the rest as given.
  vi.spyOn(auctionAction, 'doPostSendAuctionGift').mockImplementation(async (param) => send(param));
});
afterEach(async () => {
  await vi.advanceTimersByTimeAsync(500); // the last bid has been seen
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

async function auctionRoom() {
  const room = await enteredRoom({ roomType: 'ROOMPLAY', owner: 1 });
  // With the bag loaded here, a bid starts from a known list and needn't fetch it first.
  await room.gifts.wall.pack.load();
  await vi.advanceTimersByTimeAsync(200);
  // Forgets what was said on entering, so that `told` sees only the bid.
  services.said.length = 0;
  return room;
}
/**
 * One entry for each payment: its source, the number of gifts, then the receivers. A source of 0
 * means diamonds.
 */
const sent = () =>
  vi
    .mocked(auctionAction.doPostSendAuctionGift)
    .mock.calls.map(([{ giftSource, content, toUserIds }]) => [
      giftSource ? 'bag' : 'diamonds',
      content.giftNum,
      ...toUserIds,
    ]);
const told = () => services.said.filter(([kind]) => kind === 'sendGift').map(([, , extra]) => extra.gift_count);

// The bag holds 3, so a bid of 10 takes 3 from it and leaves 7 for diamonds. Each row has the
// count, the answer to the bag's payment, the payments expected and the numbers announced.
test.each([
  ['the bag has them all', 2, given, [['bag', 2]], [2]],
  [
    'diamonds pay for what the bag lacks',
    10,
    given,
    [
      ['bag', 3],
      ['diamonds', 7],
    ],
    [3, 7],
  ],
  ['diamonds don’t pay for what the bag was refused', 10, refused, [['bag', 3]], []],
  ['nor for what the server doesn’t confirm', 2, missed, [['bag', 2]], []],
  ['nor for what may have been given', 10, lost, [['bag', 3]], []],
])('%s', async (_what, count, fromBag, expected, pieces) => {
  const room = await auctionRoom();
  // Holds for the first payment only, the one from the bag; a payment in diamonds after it
  // succeeds.
  send.mockImplementationOnce(fromBag);
  await bidding.run(room, rose, count);
  expect(sent()).toEqual(expected.map((one) => [...one, STAR]));
  expect(told()).toEqual(pieces);
});

test('a bid repeated after a lost answer doesn’t pay twice', async () => {
  const room = await auctionRoom();
  // Set after entering, so it is a later request for the bag that fails. The second try has to
  // load the bag again: the old list would still show 3 gifts.
  vi.mocked(giftAction.getPackList).mockResolvedValueOnce(undefined);
  send.mockImplementationOnce(() => {
    // The gifts did leave the bag, though the answer was lost. The second try therefore finds none
    // and pays for 10 - 0 = 10 less what was given before.
    held = 0;
    return lost();
  });
  for (const _try of [1, 2]) await bidding.run(room, rose, 10);
  expect(sent()).toEqual([
    ['bag', 3, STAR],
    ['diamonds', 7, STAR],
  ]);
});

test('gifts that expire soon are given first, and diamonds pay only for what the whole bag lacks', async () => {
  // Listed with the lasting gifts first, to show that the bid sorts them: an expiry of 0 means
  // never and comes last. The bag has 4 + 3 = 7 of the 10, so 3 at 10 diamonds each make 30.
  const parts = [rose.copy({ giftNum: 4, giftExpire: 0 }), rose.copy({ giftNum: 3, giftExpire: 99 })];
  vi.mocked(giftAction.getPackList).mockResolvedValue(parts);
  const room = await auctionRoom();
  expect(new AuctionSendGiftController(room, rose, [10]).getDiamondPirce()).toBe(30);
  await bidding.run(room, rose, 10);
  expect(sent()).toEqual([
    ['bag', 3, STAR],
    ['bag', 4, STAR],
    ['diamonds', 3, STAR],
  ]);
});

test('two quick taps are one bid', async () => {
  const room = await auctionRoom();
  // The second call comes while the first is still running and is dropped, although it asks for
  // another number.
  await Promise.all([bidding.run(room, rose, 1), bidding.run(room, rose, 9)]);
  expect(sent()).toEqual([['bag', 1, STAR]]);
});

test('a bidder with too few diamonds is offered some', async () => {
  // One rose costs 10, so 5 diamonds and an empty bag stop the bid before any payment is
  // requested.
  [held, diamonds] = [0, 5];
  const answer = await bidding.run(await auctionRoom(), rose, 1);
  expect([answer, sent(), charge.mock.calls.length]).toEqual([undefined, [], 1]);
});

test('gifts with a film are announced one by one', async () => {
  // The film belongs to the gift passed in, not to the bag's copy; the bid announces the former.
  // All 3 are in the bag.
  await bidding.run(await auctionRoom(), rose.copy({ giftAnimation: 1, bundle: 'film' }), 3);
  expect(told()).toEqual([1, 1, 1]);
});

test('a bid costs what the bag doesn’t have', async () => {
  const choice = new AuctionSendGiftController(await auctionRoom(), rose, [1, 10]);
  // One rose is covered by the 3 in the bag and costs 0, not less; ten leave 7 to pay for, at 10
  // each.
  const prices = [0, 1].map((index) => {
    choice.clickGiftPriceItem(index);
    return choice.getDiamondPirce();
  });
  expect(prices).toEqual([0, 70]);
});

// '-3' has the form of a number and fails only by its value, unlike '12个'. 9999 is the largest
// number allowed, and spaces around it don't matter.
test.each([
  ['', '输入的礼物数量为空!'],
  ['  ', '输入的礼物数量为空!'],
  ['12个', '请输入正确的数量!'],
  ['0', '请输入有效的礼物数量!'],
  ['-3', '请输入有效的礼物数量!'],
  ['10000', '已超过最大限制'],
  [' 9999 ', undefined],
])('"%s" gifts: %s', (text, objection) => expect(objectionToCount(text)).toBe(objection));
