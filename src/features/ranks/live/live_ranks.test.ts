/*
 * Checks how a user's gift rank in a room follows four sources: room messages, the batch load, a
 * change of broadcast, and the paged billboard. Each test enters a fresh room under fake timers,
 * drives one of these sources with stubbed answers, and compares the rank of user 5 through
 * `seen()`. Messages merge into the list, while a first billboard page replaces it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { GuardPages } from './guard_pages';

let room: RoomController;
/**
 * The manager creates a rank on the first request and then returns the same object, so this can be
 * called before any data has come.
 */
const rank = () => room.liveRanks.getLiveRankByUser(5);
/**
 * Flattens the rank to its total followed by `uid:diamond` strings, so one comparison covers
 * total, amounts and order.
 */
const seen = () => [rank().receivedDiamond, ...rank().rankUsers.map(({ uid, diamond }) => `${uid}:${diamond}`)];
const gave = (uid: number, diamond: number) => ({ uid, diamond });

beforeEach(async () => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  room = await enteredRoom();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('messages bring the new total and change those whom they name', () => {
  const tell = (received_diamond: number, guard_list: unknown) =>
    room.liveRanks.handleReceiveGiftRankStatusChangedData({
      rank_list: [null, { uid: 5, received_diamond, guard_list }],
    });
  // The entry with uid 0 must not appear in the rank, although 99 is the largest amount.
  tell(30, [gave(2, 20), gave(1, 10), gave(0, 99)]);
  // User 1 rises from 10 to 20, user 3 joins, and user 2 keeps 20 without being named. The three
  // equal amounts are then expected in ascending order of uid.
  tell(60, [gave(1, 20), gave(3, 20)]);
  expect(seen()).toEqual([60, '1:20', '2:20', '3:20']);
  tell(61, undefined);
  expect(seen()).toEqual([61, '1:20', '2:20', '3:20']);
  // A total of 0 with an empty list must leave no guards behind.
  tell(0, []);
  expect(seen()).toEqual([0]);
});

test('ranks load with the room, and a new broadcast begins at 0', async () => {
  const total = new ApiResponse(0, '', [{ link_uid: 5, total_diamond: 9, list: [gave(1, 9)] }] as never);
  vi.spyOn(activityAction, 'doBatchGetActivityLiveBillboard').mockResolvedValue(total);
  await room.liveRanks.loadUsersLiveRank([5]);
  expect(seen()).toEqual([9, '1:9']);
  // The live id differs from the one that the manager stored, so it clears the ranks. An update
  // with the same id would return early.
  room.liveRanks.handleRoomInfoUpdate(new RoomInfo({ liveId: 'l2' }));
  expect(seen()).toEqual([0]);
});

test('the billboard keeps what the seats show until an answer takes its place', async () => {
  const page = (...guards: unknown[]) => new ApiResponse(0, '', guards as never, { total_diamond: 40, has_more: 0 });
  const ask = vi.spyOn(giftAction, 'doGetUserLiveBillboard').mockResolvedValue(page(gave(2, 30), gave(1, 10)));
  rank().take(5, []);
  const pages = new GuardPages(room, rank()).begin();
  // Advancing by 0 ms lets the load started by `begin()` settle without moving the clock.
  await vi.advanceTimersByTimeAsync(0);
  expect(seen()).toEqual([40, '2:30', '1:10']);
  // A failed answer must change neither the total nor the guards.
  ask.mockResolvedValue(new ApiResponse(500, '忙'));
  await pages.refresh();
  expect(seen()).toEqual([40, '2:30', '1:10']);
  ask.mockResolvedValue(page(gave(3, 40)));
  await pages.refresh();
  // Users 2 and 1 are gone: a refreshed first page takes the place of the list instead of merging
  // into it.
  expect(seen()).toEqual([40, '3:40']);
  pages.end();
});

test('a later page without a total leaves what the first one brought', async () => {
  const first = new ApiResponse(0, '', [gave(2, 30)] as never, { total_diamond: 40, has_more: 1 });
  const later = new ApiResponse(0, '', [gave(1, 10)] as never, { has_more: 0 });
  vi.spyOn(giftAction, 'doGetUserLiveBillboard').mockResolvedValueOnce(first).mockResolvedValue(later);
  const pages = new GuardPages(room, rank()).begin();
  await vi.advanceTimersByTimeAsync(0);
  await pages.more();
  // The second page adds user 1 but has no `total_diamond`, so 40 must stay rather than fall to 0.
  expect(seen()).toEqual([40, '2:30', '1:10']);
  pages.end();
});
