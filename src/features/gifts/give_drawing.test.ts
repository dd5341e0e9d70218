/*
 * Runs giveDrawing against an entered test room, with the network, the balance and the charge
 * dialog replaced. The tests compare what was posted, who was told of the drawing in the room,
 * which toasts appeared and what balance is left. The replaced post returns whatever the shared
 * answer mock holds, so a test sets that mock before it gives a drawing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { payAction } from '#/api/pay_action';
import type { Json } from '#/base/record';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import * as charging from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { giveDrawing } from './give_drawing';

const [woman, man] = [8, 9].map((id) => new UserInfo({ id }));
/** Gifts 12, 15 and 12 again. */
const points = [12, 15, 12].map((giftId, i) => ({
  giftId,
  giftIcon: `${giftId}.png`,
  price: giftId,
  dx: 30 * i,
  dy: 5,
}));
/**
 * The three points counted by gift, in the order in which each gift first appears.
 */
const GIFTS = [
  { gift_id: 12, gift_num: 2 },
  { gift_id: 15, gift_num: 1 },
];

let services: ReturnType<typeof testServices>;
const asked: [path: string, body: Json][] = [];
const answer = vi.fn<() => ApiResponse<unknown> | Promise<ApiResponse<unknown>>>();
const charge = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  services = testServices();
  asked.length = 0;
  answer.mockReset().mockReturnValue(new ApiResponse(0, '', [], { stat: 0 }));
  charge.mockReset();
  // Drops the balance left by the previous test, so that each one starts from the 100 diamonds of
  // the mocked bill.
  payAdapter.clear();
  vi.spyOn(charging, 'showChargeDialog').mockImplementation(charge);
  vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(new ApiResponse(0, '', [{ kind: 'diamond', num: 100 }]));
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
});
afterEach(async () => {
  await vi.advanceTimersByTimeAsync(500); // what was given last has been seen
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function room(roomType = 'LIVE') {
  const entered = await enteredRoom({
    creator: new UserInfo({ id: 1 }),
    roomType: roomType as 'LIVE',
    gameType: 'chat',
  });
  await vi.advanceTimersByTimeAsync(100);
  // Forgets what was said while entering, so that the list holds just what the test causes.
  services.said.length = 0;
  vi.spyOn(Fetcher.apiBase, 'doPost').mockImplementation((async (path: string, { data = {} }: { data?: Json } = {}) => {
    // Other posts get the same answer but aren't recorded, which lets the tests expect exactly one
    // request.
    if (path.includes('send')) asked.push([path, data]);
    return answer();
  }) as never);
  return entered;
}
const told = () => services.said.filter(([kind]) => kind === 'scrawlGift').map(([, to]) => Number(to));

/**
 * User 8 has stat 1 here and is the one left out. In the play answer below it is the other way
 * round: 8 is left out with stat 0, and 9, who isn't listed, counts as reached.
 */
const missesHer = [
  { touid: 8, stat: 1 },
  { touid: 9, stat: 0 },
];
const missesHerInPlay = { stat: 0, list: [{ touid: 8, stat: 0 }] };
test.each<[roomType: string, ApiResponse<unknown>, path: string, got: number[], toast: string[]]>([
  ['LIVE', new ApiResponse(0, '', [], { stat: 0 }), '/api/gift/send/scrawl_gift', [8, 9], []],
  ['LIVE', new ApiResponse(0, '', missesHer, { stat: 1 }), '/api/gift/send/scrawl_gift', [9], []],
  ['ROOMCHAT', new ApiResponse(0, '', missesHerInPlay, { data: {} }), '/api/play/send_share', [9], []],
  ['LIVE', new ApiResponse(1102, '礼物已下架'), '/api/gift/send/scrawl_gift', [], ['礼物已下架']],
  ['LIVE', new ApiResponse(303, ''), '/api/gift/send/scrawl_gift', [], []],
])('in a room of the kind %s, with the answer %j', async (roomType, said, path, got, toast) => {
  answer.mockReturnValue(said);
  const isGiven = await giveDrawing(await room(roomType), [woman, man] as UserInfo[], points);
  // The messages to the room are sent without being awaited, so they need a moment after the
  // result is there.
  await vi.advanceTimersByTimeAsync(100);
  expect(asked).toEqual([[path, expect.objectContaining({ gift_list: GIFTS, to_user_ids: '8,9' })]]);
  expect([isGiven, told(), services.toast]).toEqual([got.length > 0, got, toast]);
  // One drawing costs 12 + 15 + 12 = 39, so two receivers cost 78 and leave 22 of 100. The same 22
  // is expected where just one of the two was reached.
  expect(payAdapter.balance?.diamond.num).toBe(got.length ? 22 : 100);
  // Code 303 opens the charge dialog in place of a toast, while 1102 shows the server's own
  // message.
  expect(charge).toHaveBeenCalledTimes(said.errorCode === 303 ? 1 : 0);
});

test('a second tap while a drawing is being paid for sends nothing', async () => {
  answer.mockImplementation(
    () => new Promise((done) => setTimeout(() => done(new ApiResponse(0, '', [], { stat: 0 })), 3000)),
  );
  const here = await room();
  const first = giveDrawing(here, [woman] as UserInfo[], points);
  await vi.advanceTimersByTimeAsync(1000);
  // This drawing has six points instead of three and is still turned away: the action for drawings
  // keeps one request at a time, whatever is drawn. The run then gives no answer, which
  // giveDrawing turns into false.
  expect(await giveDrawing(here, [woman] as UserInfo[], [...points, ...points])).toBe(false);
  // Brings the clock to 3100 ms, past the 3000 that the answer takes.
  await vi.advanceTimersByTimeAsync(2100);
  expect(await first).toBe(true);
  expect([asked.length, told()]).toEqual([1, [8]]);
  // Three points show that the room was told of the first drawing and not of the one with six.
  expect(services.said.find(([kind]) => kind === 'scrawlGift')?.[2].coord).toHaveLength(3);
});
