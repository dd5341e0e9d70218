import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Route } from '#/base/navigation';
import { testRoom } from '#/features/room/test_room';
import {
  LiveRoomChooseSongStatisticsModel,
  LiveRoomInsertInfoModel,
  LiveRoomSingerStatusModel,
} from '#/model/song_request';
import * as toasts from '#/utils/toast/toast_util';
import { JumpPrices } from './jump_prices_state';
import * as question from './reset_progress';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

let songs: LiveRoomRequestMusicController;
const toast = vi.fn();
const reset = vi.fn<() => Promise<boolean>>();
const send = vi.fn<LiveRoomRequestMusicController['queryOrChangeInsertQueueInfo']>();

beforeEach(() => {
  songs = testRoom({ roomId: 'r1', roomType: 'SEVENFRIEND' }).songRequests as typeof songs;
  songs.insertQueueInfo = new LiveRoomInsertInfoModel({ lowPrice: 8, curPrice: 8, selectMode: 1 });
  songs.songStatistics = new LiveRoomChooseSongStatisticsModel();
  toast.mockReset();
  reset.mockReset().mockResolvedValue(false);
  send.mockReset().mockResolvedValue(songs.insertQueueInfo);
  songs.queryOrChangeInsertQueueInfo = send;
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast);
  vi.spyOn(question, 'resetDialog').mockImplementation(reset);
});
afterEach(() => songs.end());

/** One waiting singer, for whom `schedule` was paid. */
function queue(schedule: number) {
  songs.songStatistics = new LiveRoomChooseSongStatisticsModel({ people: 1, song: 1 });
  songs.guestSingerStatusList = [new LiveRoomSingerStatusModel({ uid: 5, schedule })];
}
const route = { close: () => true } as Route;

test('the price follows from the base price and the mode', () => {
  const prices = new JumpPrices(songs);
  const both = () => [prices.lowPrice, prices.curPrice];
  prices.setCurPrice(15);
  expect(both()).toEqual([15, 15]);
  prices.setMode(3);
  expect(both()).toEqual([15, 30]);
  prices.setMode(2);
  prices.setLowPrice(0);
  expect(both()).toEqual([0, 1]);
});

test.each<[string, (prices: JumpPrices) => void]>([
  ['请输入正整数', (prices) => prices.setLowPrice(0)],
  ['未做出修改', () => {}],
  [
    '插队价格应大于底价',
    (prices) => {
      prices.setMode(2);
      prices.setCurPrice(8);
    },
  ],
])('refuses: %s', async (why, change) => {
  const prices = new JumpPrices(songs);
  change(prices);
  await prices.saving.run(route);
  expect(toast).toHaveBeenCalledExactlyOnceWith(why);
  expect(send).not.toHaveBeenCalled();
});

test('what people have paid is only taken back when the host means it', async () => {
  queue(5);
  const prices = new JumpPrices(songs);
  prices.setLowPrice(20);
  await prices.saving.run(route);
  expect(send).not.toHaveBeenCalled();
  reset.mockResolvedValue(true);
  await prices.saving.run(route);
  expect(send).toHaveBeenCalledExactlyOnceWith('update', { lowPrice: 20, curPrice: 20, mode: undefined });
});

test('the price alone can only become more than has been paid', async () => {
  songs.insertQueueInfo = new LiveRoomInsertInfoModel({ lowPrice: 8, curPrice: 40, selectMode: 2 });
  queue(30);
  const prices = new JumpPrices(songs);
  prices.setCurPrice(30);
  await prices.saving.run(route);
  expect(toast).toHaveBeenCalledExactlyOnceWith('插队价格不能小于当前歌单进度最大值');
  prices.setCurPrice(31);
  await prices.saving.run(route);
  expect(send).toHaveBeenCalledExactlyOnceWith('update', { lowPrice: undefined, curPrice: 31, mode: undefined });
});
