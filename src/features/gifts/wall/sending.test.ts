/*
 * Taps gifts in a room's gift panel under fake timers and checks what the server is asked and what
 * the room is told. A tap runs through the panel's sending to the mocked doPost, which notes the
 * request in asked and replies with whatever answer holds. Messages to the room collect in
 * services.said, and told() reads them back. The variables below are shared by the tests and set
 * afresh before each one. A test that needs another answer sets it after open() and before the
 * tap, so that opening the panel still gets the default.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher, sources } from '#/api/fetcher';
import { giftAction } from '#/api/gift_action';
import { AllGifts } from '#/api/gift_lists';
import { payAction } from '#/api/pay_action';
import type { Json } from '#/base/record';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import * as charging from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { GiftWallOpenType as Open, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { RoomInfo } from '#/model/room';
import type { RoomType } from '#/model/room_kind';
import { UserInfo } from '#/model/user';
import { UserNobleInfo, Vip, VipInfoModel } from '#/model/user_details';
import { GiftWrapState } from './gift_wrap_state';

/**
 * The ids show up again in requests and expectations: '8,9' is the woman and the man. The host is
 * the creator of the room that open() enters.
 */
const [HOST, WOMAN, MAN] = [1, 8, 9];
const rose = new GiftModel({ id: 4, name: '玫瑰', price: 10, giftContinue: 1 });
const castle = new GiftModel({ id: 21, name: '城堡', price: 50 });
/**
 * Like the rose it has giftContinue, yet no series may start from it: the test with the slow
 * server expects a combo for the rose alone.
 */
const box = new GiftModel({ id: 31, name: '幸运盒', price: 20, giftContinue: 1, luckyGift: 1, luckyCategory: 'box' });
/**
 * Shares its id with the rose, but stands for two pieces in the backpack. That is just enough for
 * the woman and the man, and too few for three people.
 */
const held = new GiftModel({ id: 4, name: '玫瑰', price: 10, giftContinue: 1, giftNum: 2, giftExpire: 99 });
const crown = new GiftModel({ id: 52, name: '王冠', price: 10, giftNobleLevel: 8 });
const butterfly = new GiftModel({ id: 41, name: '蝴蝶', price: 10 });

let services: ReturnType<typeof testServices>;
/**
 * What the mocked bill reports. The mock reads it at the time of the query, so a test can change
 * it midway, even while a payment is being answered.
 */
let diamonds: number;
const asked: [path: string, body: Json][] = [];
const answer = vi.fn<(path: string) => ApiResponse<unknown> | Promise<ApiResponse<unknown>>>();
const charge = vi.fn();
let panel: GiftWrapState | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  services = testServices();
  diamonds = 100;
  asked.length = 0;
  // mockReset drops the answers that a test has set, and this default accepts the gift.
  answer.mockReset().mockImplementation(() => new ApiResponse(0, '', undefined, { stat: 0 }));
  charge.mockReset();
  // The adapter is one object for the whole module, so a balance from the test before would
  // otherwise still count here.
  payAdapter.clear();
  vi.spyOn(charging, 'showChargeDialog').mockImplementation(charge);
  vi.spyOn(payAction, 'doQueryUserBill').mockImplementation(
    async () => new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamonds }]),
  );
  vi.spyOn(giftAction, 'getGiftListV2').mockResolvedValue(
    new AllGifts({ data: [rose, castle, box], vipGiftList: [butterfly] }),
  );
  vi.spyOn(giftAction, 'getGiftNobleListV2').mockResolvedValue([crown]);
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([held]);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '陈默', session: 's' });
});
afterEach(async () => {
  await vi.advanceTimersByTimeAsync(500); // what was given last has been seen
  panel?.end();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** The panel for these people, on a tab. */
async function open(to: number[], sendGiftType = Tab.normal, about: Partial<RoomInfo> = {}) {
  // The order matters: the room is entered and given 100 ms first, then said is emptied, so that
  // messages from entering don't count as gifts. doPost is replaced only after that.
  const room = await enteredRoom({ creator: new UserInfo({ id: HOST }), ...about });
  await vi.advanceTimersByTimeAsync(100);
  services.said.length = 0;
  vi.spyOn(Fetcher.apiBase, 'doPost').mockImplementation((async (path: string, { data = {} }: { data?: Json } = {}) => {
    asked.push([path, data]);
    return answer(path);
  }) as never);
  const payload = { giftWallOpenType: Open.sendToDefaultUser, sendGiftType, selectGiftId: -1 };
  panel = new GiftWrapState(room, payload, () => {}).begin();
  // Replaces the receivers after begin(), so the people are those of the test, whatever the panel
  // chose when it opened.
  panel.receivers.sendToUsers = to.map((id) => new UserInfo({ id, nick: `U${id}` }));
  return panel;
}
/**
 * Long enough for the mocked answers to come through, and far below the 3000 ms after which a
 * series ends.
 */
const calm = () => vi.advanceTimersByTimeAsync(50);
/**
 * The gift travels as a JSON string within the extra fields, and so has to be parsed, while its
 * count and isFindGift stand beside it.
 */
const told = () =>
  services.said.map(([, to, extra]) => {
    const { id, gift_tag: tag } = JSON.parse(String(extra.gift));
    return { to: Number(to), id, tag, count: extra.gift_count, isFindGift: extra.isFindGift };
  });

// Three roses at 10 take the balance from 100 to 70, and they share one tag while the count climbs
// from 1 to 3. The last one restarts the pause: about 2950 ms later the combo is still there, and
// 100 ms after that it is gone.
test('gifts that follow each other by the button are one series, until a pause', async () => {
  const { sending, ...state } = await open([HOST]);
  panel?.tapGift(rose);
  await calm();
  for (let i = 0; i < 2; i++) void sending.sendAgain(); // the second doesn't wait for the first
  await calm();
  const [{ tag } = { tag: '' }] = told();
  expect(told()).toEqual([1, 2, 3].map((count) => ({ to: HOST, id: 4, tag, count, isFindGift: false })));
  expect(payAdapter.balance?.diamond.num).toBe(70);
  expect(state.room.banners.combos.current?.count).toBe(3);
  await vi.advanceTimersByTimeAsync(2900);
  expect(sending.combo).toBeDefined();
  await vi.advanceTimersByTimeAsync(100);
  expect(sending.combo).toBeUndefined();
});

test.each([
  ['a precious gift', castle, [HOST]],
  ['a lucky box', box, [HOST]],
  ['a rose for two', rose, [HOST, WOMAN]],
])('%s is given again only once the server has answered', async (_what, gift, to) => {
  await open(to);
  diamonds = 10_000;
  const paid = vi.spyOn(giftAction, 'sendGiftToUsersInRoom');
  const drawn = vi.spyOn(giftAction, 'luckyDrawFindGift');
  // Adds up both ways of paying, so that one expectation serves the box as well as the other
  // gifts.
  const times = () => paid.mock.calls.length + drawn.mock.calls.length;
  // The second tap comes before the first is answered. sendSelected returns early while the same
  // gift to the same people is under way, so one payment is made. After calm() the next tap pays
  // again.
  for (let taps = 0; taps < 2; taps++) panel?.tapGift(gift);
  await calm();
  expect(times()).toBe(1);
  panel?.tapGift(gift);
  await calm();
  expect(times()).toBe(2);
});

// Choosing the tab that is already open leaves the series alone; only the change to the backpack
// ends it.
test('a series of gifts ends with its tab', async () => {
  const { sending } = await open([HOST]);
  panel?.tapGift(rose);
  await calm();
  panel?.selectTab(Tab.normal);
  expect(sending.combo).toBeDefined();
  panel?.selectTab(Tab.bag);
  expect(sending.combo).toBeUndefined();
});

// One rose by the tap, then three while the button is held: at 0, 350 and 700 ms. The next would
// be due at 1050 ms, after the release, and the further second shows that it doesn't come.
test('holding the button gives one after the other', async () => {
  const { sending } = await open([HOST]);
  panel?.tapGift(rose);
  await calm();
  sending.hold();
  await vi.advanceTimersByTimeAsync(1000);
  sending.release();
  await vi.advanceTimersByTimeAsync(1000);
  expect(told().map(({ count }) => count)).toEqual([1, 2, 3, 4]);
});

const all = new ApiResponse(0, '', [], { stat: 0 });
/**
 * What comes out of the box is a rose for the woman only. So the room must hear of gift 4, not of
 * the box with id 31, and the man gets no message though he was marked.
 */
const drawn = [{ ...rose.toJson(), uid: WOMAN }];

const DRAW = '/api/user/active/turntable';
const TO_USERS = '/api/gift/send/tousers';
const PLAY = '/api/play/send_share';
const missesHer = new ApiResponse(
  0,
  '',
  [
    { touid: WOMAN, stat: 1 },
    { touid: MAN, stat: 0 },
  ],
  { stat: 1 },
);
/**
 * Here the woman's entry has stat 0, whereas missesHer marks her with 1. Both rows still expect a
 * message for the man alone, so the two kinds of answer can't be read by the same rule.
 */
const missesHerInPlay = new ApiResponse(0, '', { stat: 0, list: [{ touid: WOMAN, stat: 0 }] }, { data: {} });

/** What is given where, what the server says to it; then what it was asked for, and who gets what. */
test.each<[what: string, Tab, RoomType, GiftModel, ApiResponse<unknown>, path: string, body: Json, got: number[][]]>([
  [
    'a gift',
    Tab.normal,
    'LIVE',
    castle,
    all,
    TO_USERS,
    { gift_type: 1, gift_source: 0 },
    [
      [WOMAN, 21],
      [MAN, 21],
    ],
  ],
  [
    'a member’s',
    Tab.vip,
    'LIVE',
    butterfly,
    all,
    TO_USERS,
    { gift_type: 7, gift_source: 0 },
    [
      [WOMAN, 41],
      [MAN, 41],
    ],
  ],
  [
    'a gift of the backpack',
    Tab.bag,
    'LIVE',
    held,
    all,
    TO_USERS,
    { gift_type: 5, gift_expire: 99 },
    [
      [WOMAN, 4],
      [MAN, 4],
    ],
  ],
  ['a gift that misses her', Tab.normal, 'LIVE', castle, missesHer, TO_USERS, { to_user_ids: '8,9' }, [[MAN, 21]]],
  [
    'a box',
    Tab.normal,
    'LIVE',
    box,
    new ApiResponse(0, '', drawn, { send_stat: 0 }),
    DRAW,
    { category: 'box' },
    [[WOMAN, 4]],
  ],
  [
    'a gift that misses her',
    Tab.normal,
    'ROOMCHAT',
    castle,
    missesHerInPlay,
    PLAY,
    { gift_type: 1, gift_id: 21 },
    [[MAN, 21]],
  ],
  [
    'a box',
    Tab.normal,
    'ROOM_COMPANY',
    box,
    new ApiResponse(0, '', { stat: 1, treasure: drawn }, { data: {} }),
    PLAY,
    { gift_type: 6, category: 'box' },
    [[WOMAN, 4]],
  ],
])('%s from tab %i in a room of the kind %s', async (_what, tab, roomType, gift, given, path, body, got) => {
  // The active svip lets the row on the members' tab pass; the other rows have it too.
  const vipInfo = new VipInfoModel({ vip: new Vip(), svip: new Vip({ status: 1 }) });
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { vipInfo });
  // The gameType is needed for kinds of room whose gift wall depends on it: without one,
  // giftWallType is undefined and no gifts are loaded.
  await open([WOMAN, MAN], tab, { roomType, gameType: 'chat' });
  answer.mockReturnValue(given);
  panel?.tapGift(gift);
  await calm();
  // toMatchObject compares only the fields that the row names; the request may hold more.
  expect(asked.find(([to]) => to === path)?.[1]).toMatchObject(body);
  expect(told().map(({ to, id }) => [to, id])).toEqual(got);
  // Each receiver has a tag of their own, even where one tap gave to two people.
  expect(new Set(told().map(({ tag }) => tag)).size).toBe(got.length);
  // Two pieces were held and two people got one each, so the gift leaves the backpack.
  if (tab === Tab.bag) expect(panel?.wall.pack.gifts).toEqual([]);
});

test('a lucky box out of the backpack is sent as an ordinary gift', async () => {
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([box.copy({ giftNum: 1 })]);
  await open([HOST], Tab.bag);
  panel?.tapGift(box);
  await calm();
  expect(services.said.map(([, , extra]) => JSON.parse(String(extra.gift)).lucky_gift)).toEqual([0]);
});

// Each row ends in either one toast or one sheet. The backpack has 2 for 3 people, the crown asks
// for level 8 where the user has 4, and three castles cost 150 with 100 diamonds at hand.
test.each<[why: string, Tab, GiftModel, to: number[], toast: string[], sheets: number]>([
  ['nobody is marked', Tab.normal, castle, [], ['请选择送礼人'], 0],
  ['too few are in the backpack', Tab.bag, held, [HOST, WOMAN, MAN], ['礼物数量不足'], 0],
  ['the user isn’t noble enough', Tab.noble, crown, [HOST], ['需要侯爵及以上贵族方可赠送'], 0],
  ['the user is no member', Tab.vip, butterfly, [HOST], [], 1],
  ['it is too dear for all of them', Tab.normal, castle, [HOST, WOMAN, MAN], [], 1],
])('nothing is given where %s', async (_why, tab, gift, to, toast, sheets) => {
  const me = Dadavav.instance.currentLogonUser;
  if (me) me.nobleInfo = new UserNobleInfo({ noble: 4 });
  const memberships = vi.spyOn(sources, 'offerVip');
  await open(to, tab);
  panel?.tapGift(gift);
  await calm();
  // The charge dialog and the offer of membership are added up, so the number says that one of
  // them opened, not which.
  expect([services.toast, charge.mock.calls.length + memberships.mock.calls.length, told()]).toEqual([
    toast,
    sheets,
    [],
  ]);
  // Catches the paths that gifts are sent by. The path for drawing from a box has no 'send' in it,
  // so a row with a box would need a check of its own.
  expect(asked.some(([path]) => path.includes('send'))).toBe(false);
});

// The same answer has two outcomes: on the normal tab the sheet opens without a toast, and for a
// gift from the backpack the message is shown without the sheet.
test.each([
  ['the sheet that sells diamonds', Tab.normal, castle, [], 1],
  ['the server’s words', Tab.bag, held, ['余额不足'], 0],
])('where the server wants diamonds, the user sees %s', async (_what, tab, gift, toast, sheets) => {
  await open([HOST], tab);
  answer.mockReturnValue(new ApiResponse(303, '余额不足'));
  panel?.tapGift(gift);
  await calm();
  expect([services.toast, charge.mock.calls.length]).toEqual([toast, sheets]);
});

test.each([castle, box, rose])(
  '$name is given once, however often somebody taps while the server is slow',
  async (gift) => {
    const { sending } = await open([WOMAN]);
    // The answer takes 2000 ms, and the three taps fall before it. At 3000 ms the rose's series is
    // only about a second old, so its combo must still be there.
    answer.mockImplementation(
      () => new Promise((done) => setTimeout(() => done(new ApiResponse(0, '', drawn, { stat: 0 })), 2000)),
    );
    for (let i = 0; i < 3; i++) panel?.tapGift(gift);
    await vi.advanceTimersByTimeAsync(3000);
    expect([told().length, !!sending.combo]).toEqual([1, gift === rose]);
  },
);

test('a lucky box whose answer is lost: a toast says that the gift has arrived', async () => {
  await open([HOST]);
  // The payment goes through although the answer reports a failure: the bill falls from 100 to 80.
  // The room isn't told, and the user gets a toast instead.
  answer.mockImplementationOnce(() => {
    diamonds -= box.price;
    return new ApiResponse(-1);
  });
  panel?.tapGift(box);
  await calm();
  expect([told(), services.toast]).toEqual([[], ['刚才的礼物已送出，对方已收到']]);
});

// The second load begins before both pieces are given and is awaited afterwards. The mock still
// reports two pieces, so taking over its answer would make heldOf return 2 instead of 0.
test('an older answer doesn’t bring back a gift that has left the backpack', async () => {
  const { pack } = (await enteredRoom()).gifts.wall;
  await pack.load();
  const loading = pack.load();
  await pack.give('', held, 2, async () => new ApiResponse(0));
  await loading;
  expect(pack.heldOf(held)).toBe(0);
});
