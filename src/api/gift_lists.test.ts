import { beforeEach, expect, test, vi } from 'vitest';
import { RoomInfo } from '#/model/room';
import { setNormalGiftLastViewedTime } from '#/utils/prefs/live_room';
import { ApiResponse } from './api_common';
import { expectRequests, me } from './expect_requests';
import { Fetcher } from './fetcher';
import { giftAction } from './gift_action';
import { GiftWallType } from './gift_lists';
import { NewGiftStatusManager } from './new_gifts';
import { nobleAction } from './noble_action';

const [session, sid] = [me.session, me.session];

expectRequests({
  loggedIn: [
    [() => giftAction.getGiftNobleListV2(), 'POST /api/gift/list/v2', { gift_type: 10, birth_gift: 0 }],
    [() => giftAction.getPackList(0), 'POST /api/user/active/pack/list', { sid, type: 1, scene_type: 0 }],
    [
      () => giftAction.getGiftWall([GiftWallType.GiftWalletSongSet], 0),
      'POST /api/gift/get_gift_wall',
      { wall_ids: [17], gift_price: 0, need_treasure: false },
    ],
    [() => giftAction.doGetActivityGiftList(2), 'POST /api/gift/active_gift_list', { session, sid, active_type: 2 }],
    [() => giftAction.doGetGiftDetailList([4, 5]), 'POST /api/gift/get/gifts', { gift_ids: [4, 5] }],
    [
      () => giftAction.doGetUserLiveBillboard(9, 'l1', 15),
      'POST /api/gift/user/live_billboard',
      { uid: 9, live_id: 'l1', start: 15, size: 15 },
    ],
    [() => giftAction.getReceiveGiftList(9), 'POST /api/gift/user/list', { user_id: 9, type: 1 }],
    [() => giftAction.doGetGuardMultiList(9), 'POST /api/gift/user/guard/list', { user_id: 9 }],
    [() => giftAction.doGetGloryRankList(), 'GET /api/gift/weekly/all_receive_rank?sid=my-session'],
    [() => giftAction.doGetEmojiList(), 'POST /api/room/get/animation_list', { session, uid: me.id }],
    [
      () => giftAction.doGetPlayDiceResult(1, 2, new RoomInfo({ roomId: 'r1', liveId: 'l1' })),
      'POST /api/room/play',
      { room_id: 'r1', animation_index: 2, live_id: 'l1', id: 1, session, uid: me.id },
    ],
    [() => nobleAction.doGetNoble(8), 'GET /api/noble/tab?sid=my-session&noble=8'],
    [() => nobleAction.doSetHide(), 'POST /api/noble/hide', { hide_invite_pop: 1 }],
    [() => giftAction.fetchOrSetSelectedGiftData(), 'POST /api/play/roomplugin/user/song/list/gift', { opt: 2 }],
    [
      () => giftAction.fetchOrSetSelectedGiftData(4),
      'POST /api/play/roomplugin/user/song/list/gift',
      { opt: 1, song_gift: { gift_id: 4 } },
    ],
  ],
  loggedOut: [
    [() => giftAction.getPackList(0), 'POST /api/user/active/pack/list', { type: 1, scene_type: 0 }],
    [() => nobleAction.doGetNoble(8), 'GET /api/noble/tab'],
  ],
});

const answers = (data: object, code = 0) =>
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(code, '', data as never));

beforeEach(() => vi.useFakeTimers({ now: 50_000 }));

test('what is new is marked until the user has looked', async () => {
  setNormalGiftLastViewedTime('7', 12);
  const ask = answers({ red_dot_status: 1, gift_list: [{ id: 4 }, { id: 'x' }, { id: 5 }], bubble_msg: {} });
  const gifts = await giftAction.getGiftListV2(1, 7);
  expect(gifts?.data.map(({ id }) => id)).toEqual([4, 5]);
  expect(gifts?.bubbleMsg).toBeUndefined();
  expect(ask.mock.calls[0]?.[1]).toMatchObject({ data: { gift_type: 7, birth_gift: 1, last_request_time: 12 } });
  expect([NewGiftStatusManager.hasNewGift(7), NewGiftStatusManager.hasNewGift(1)]).toEqual([true, false]);
  NewGiftStatusManager.updateViewedTime(7);
  expect([NewGiftStatusManager.hasNewGift(7), NewGiftStatusManager.getLastViewTime(7)]).toEqual([false, 50]);
});

test.each([1, 0])('the backpack has something new: %i', async (status) => {
  answers({ gift: { data: [{ id: 4, active_gift_num: 3 }], bag_red_dot_status: status } });
  expect((await giftAction.getPackList(0))?.[0]?.giftNum).toBe(3);
  expect(NewGiftStatusManager.bagHasNewGift).toBe(status === 1);
});
