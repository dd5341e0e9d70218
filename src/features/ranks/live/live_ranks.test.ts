import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { userAction } from '#/api/user_action';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { GuardPages } from './guard_pages';

let room: RoomController;
const rank = () => room.liveRanks.getLiveRankByUser(5);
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
  tell(30, [gave(2, 20), gave(1, 10), gave(0, 99)]);
  tell(60, [gave(1, 20), gave(3, 20)]);
  expect(seen()).toEqual([60, '1:20', '2:20', '3:20']);
  tell(61, undefined);
  expect(seen()).toEqual([61, '1:20', '2:20', '3:20']);
});

test('a new giver of whom a message tells no more has his name all the same', async () => {
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: `N${id}` }));
  room.liveRanks.handleReceiveGiftRankStatusChangedData({ rank_list: [{ uid: 5, guard_list: [gave(2, 20)] }] });
  await vi.waitFor(() => expect(rank().rankUsers).toMatchObject([{ uid: 2, nick: 'N2', diamond: 20 }]));
});

test('who is only coming back to the mic finds what he got before, although the first answer was lost', async () => {
  const total = new ApiResponse(0, '', [{ link_uid: 7, total_diamond: 9, list: [] }] as never);
  const ask = vi.spyOn(activityAction, 'doBatchGetActivityLiveBillboard').mockResolvedValue(total);
  ask.mockResolvedValueOnce(new ApiResponse(-1));
  const shown = () => [7, 5].map((uid) => room.liveRanks.getLiveRankByUser(uid).receivedDiamond);
  await vi.advanceTimersByTimeAsync(2000);
  expect(ask.mock.calls[0]?.[0]).toContain(7);
  expect(shown()).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown()).toEqual([9, 0]);
});

test('an answer about the last broadcast is nothing for the new one', async () => {
  const old = new ApiResponse(0, '', [{ link_uid: 5, total_diamond: 9, list: [gave(1, 9)] }] as never);
  vi.spyOn(activityAction, 'doBatchGetActivityLiveBillboard').mockResolvedValue(old);
  const loading = room.liveRanks.loadUsersLiveRank([5]);
  room.liveRanks.handleRoomInfoUpdate(new RoomInfo({ liveId: 'l2' }));
  await loading;
  expect(seen()).toEqual([0]);
  await room.liveRanks.loadUsersLiveRank([5]);
  expect(seen()).toEqual([9, '1:9']);
});

test('what the room tells while ranks load is newer, and says no less of those whom it names', async () => {
  const guard = { ...gave(1, 9), nick: '江一舟' };
  const old = new ApiResponse(0, '', [{ link_uid: 5, total_diamond: 9, list: [guard] }] as never);
  vi.spyOn(activityAction, 'doBatchGetActivityLiveBillboard').mockResolvedValue(old);
  const loading = room.liveRanks.loadUsersLiveRank([5]);
  room.liveRanks.handleReceiveGiftRankStatusChangedData({
    rank_list: [{ uid: 5, received_diamond: 50, guard_list: [gave(1, 50)] }],
  });
  await loading;
  expect([seen(), rank().rankUsers[0]?.nick]).toEqual([[50, '1:50'], '江一舟']);
});

test('the billboard keeps what the seats show until an answer takes its place', async () => {
  const page = (...guards: unknown[]) => new ApiResponse(0, '', guards as never, { total_diamond: 40, has_more: 0 });
  const ask = vi.spyOn(giftAction, 'doGetUserLiveBillboard').mockResolvedValue(page(gave(2, 30), gave(1, 10)));
  rank().take(5, []);
  const pages = new GuardPages(room, rank()).begin();
  await vi.advanceTimersByTimeAsync(0);
  expect(seen()).toEqual([40, '2:30', '1:10']);
  ask.mockResolvedValue(new ApiResponse(500, '忙'));
  await pages.refresh();
  expect(seen()).toEqual([40, '2:30', '1:10']);
  ask.mockResolvedValue(page(gave(3, 40)));
  await pages.refresh();
  expect(seen()).toEqual([40, '3:40']);
  pages.end();
});
