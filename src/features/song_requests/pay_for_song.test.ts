import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { payAction } from '#/api/pay_action';
import type { Json } from '#/base/record';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream, testServices } from '#/features/room/test_room';
import * as charging from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { LiveRoomSongModel } from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { payForSong } from './pay_for_song';

const singer = new UserInfo({ id: 5, nick: '唐果' });
const rose = new GiftModel({ id: 4, name: '玫瑰', price: 10 });
const box = new GiftModel({ id: 31, name: '幸运盒', price: 10, luckyGift: 1 });
const dear = new GiftModel({ id: 9, name: '城堡', price: 5000 });
const song = (songId: number) => new LiveRoomSongModel({ song: `歌${songId}`, songId });

let diamonds: number;
const paid: Json[] = [];
const answer = vi.fn<() => ApiResponse<unknown>>();

beforeEach(() => {
  testServices();
  payAdapter.clear();
  diamonds = 100;
  paid.length = 0;
  answer.mockReset().mockImplementation(() => new ApiResponse(0, '', undefined, { stat: 0 }));
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '陈默', session: 's' });
  vi.spyOn(charging, 'showChargeDialog').mockImplementation(vi.fn());
  vi.spyOn(payAction, 'doQueryUserBill').mockImplementation(
    async () => new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamonds }]),
  );
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function begin() {
  const room = await enteredRoom({ roomType: 'SEVENFRIEND' }, [stream(5, 2), stream(6, 3)]);
  for (const [i, user] of room.getInitOnLiveUsers().entries())
    room.onLiveUsersController.handleUserJoinLive(Object.assign(user, { publisher: new UserInfo({ id: 5 + i }) }));
  vi.spyOn(Fetcher.apiBase, 'doPost').mockImplementation((async (
    _path: string,
    { data = {} }: { data?: Json } = {},
  ) => {
    if (!data.send_extra) return new ApiResponse(-1);
    paid.push(JSON.parse(String(data.send_extra)));
    return answer();
  }) as never);
  return room;
}

test('a song is paid for once, however often somebody taps', async () => {
  const room = await begin();
  const taps = [1, 2].map(() => payForSong(room, { singer, song: song(3) }, Tab.normal, rose));
  await Promise.all(taps);
  expect(paid).toEqual([{ plugin_type: 1, op_type: 1, song_name: '歌3', song_id: 3 }]);
  expect(room.songRequests?.showChooseSongTip).toBe(true);
});

test('nobody else gets what was meant for a singer who has left', async () => {
  const room = await begin();
  room.onLiveUsersController.handleUserOffLive(new LiveRoomOnLiveUser(undefined, singer, room.roomInfo, 'stream of 5'));
  await payForSong(room, { singer, song: song(3) }, Tab.normal, rose);
  expect(paid).toEqual([]);
});

test('whoever has too few diamonds can get some, and pay then', async () => {
  const room = await begin();
  await payForSong(room, { singer, song: song(3) }, Tab.normal, dear);
  expect(charging.showChargeDialog).toHaveBeenCalledOnce();
  diamonds = 6000;
  await payForSong(room, { singer, song: song(3) }, Tab.normal, dear);
  expect(paid).toHaveLength(1);
});

test('a lost answer about one song says nothing of another', async () => {
  const room = await begin();
  answer.mockImplementationOnce(() => {
    diamonds -= 10; // paid after all
    return new ApiResponse(-1, '', undefined, {}, true);
  });
  await payForSong(room, { singer, song: song(5) }, Tab.normal, rose);
  await payForSong(room, { singer, song: song(6) }, Tab.normal, rose);
  expect(paid.map(({ song_id }) => song_id)).toEqual([5, 6]);
});

test('of a lucky draw nobody knows whether it is enough for a song', async () => {
  const room = await begin();
  answer.mockReturnValue(new ApiResponse<unknown>(0, '', [{ id: 1, uid: 5 }], { send_stat: 0 }));
  await payForSong(room, { singer, song: song(3) }, Tab.normal, box);
  expect(room.songRequests?.showChooseSongTip).toBe(false);
});
