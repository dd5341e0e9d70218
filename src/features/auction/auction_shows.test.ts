/*
 * Checks the animations and the notice of a wish auction in a room that is entered for each test,
 * with a fake clock and a stubbed server. The variable `record` is what the server would answer at
 * that moment. A test changes it or sends a message through `tell`, lets time pass with `later`,
 * and then looks at what is shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import { Change, Result } from './auction_controller';

const [ME, STAR, BEST] = [5, 7, 8];
let record: Json;

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
  const lot = { goods: 'guard', goods_name: '守护', expire: 3600, gift: { id: 3 } };
  record = { record_id: 'r_1', lot, role: { auctioneer: { id: STAR }, bidder: [{ id: BEST, score: 52 }] } };
  testServices();
  testPhone();
  vi.spyOn(AudioUtil, 'playAuctionLightSFX').mockImplementation(async () => undefined);
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id }));
  // Reads `record` at each call, so a test that assigns a new one changes the next answer. The
  // copy keeps the room from altering the test's own data.
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockImplementation(
    async () => new ApiResponse(0, '', structuredClone(record)),
  );
});
// Rooms are left while the clock is still fake and the user still logged on, since leaving looks
// up the user to give back seats.
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * Enters as a guest, since the owner is 1 and not ME, and gives the auction 100 ms to load.
 */
async function auctionRoom() {
  const { auction, auctionShows: shows } = await enteredRoom({ roomType: 'ROOMPLAY', owner: 1 });
  await vi.advanceTimersByTimeAsync(100);
  if (!auction || !shows) throw new Error('no auction');
  // `more` is spread last, so its `data` replaces the record, even where it is undefined.
  const tell = (type: Change, more: Json = {}) => auction.handleUpdateAuction({ type, data: record, ...more });
  return { shows, tell };
}
const reward = (name: string) => ({ user: new UserInfo({ id: BEST }), name, icon: 'a' });
const later = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test('a sale is shown with its winner, even if the server has cleared the stage by then', async () => {
  const { shows, tell } = await auctionRoom();
  // The room is in round r_1, so a result for r_0 must not show.
  tell(Change.result, { auction_result: Result.sold, data: { record_id: 'r_0' } });
  expect(shows.round).toBeUndefined(); // another round
  // Copied before the stage is cleared: the message still carries the sold round, while a fresh
  // request would find no bidder.
  const sold = structuredClone(record);
  record = { record_id: '0', role: {} };
  tell(Change.result, { auction_result: Result.sold, data: sold });
  await later(1);
  expect(shows.round).toMatchObject({ kind: 'sold', winner: { id: BEST, score: 52 }, auctioneer: { id: STAR } });
});

test('a changed notice opens, and a message without a record changes nothing', async () => {
  const { shows, tell } = await auctionRoom();
  const open = vi.spyOn(shows, 'onRoomNoticeBtnTap').mockReturnValue();
  tell(Change.notice, { data: undefined });
  expect(open).not.toHaveBeenCalled();
  tell(Change.notice, { data: { notice: '新公告' } });
  expect(open).toHaveBeenCalledExactlyOnceWith(true);
});

test('the notice opens on entering, also after a lost answer', async () => {
  openApp({ '/play_room': { view: () => null } }, '/play_room');
  record = { ...record, notice: '欢迎' };
  // Only the first answer is lost. Later requests get the stub from above, with the notice in it.
  vi.mocked(auctionAction.doGetAuctionInfo).mockResolvedValueOnce(new ApiResponse(-1));
  await auctionRoom();
  const open = nav.stack.length;
  // Four seconds are enough for another request, and less than the six for which the notice stays
  // open. The stack grows from the room's page alone to two entries.
  await later(4);
  expect([open, nav.stack.length]).toEqual([1, 2]);
});

test('rewards are shown one after the other, with a second between them', async () => {
  const { shows } = await auctionRoom();
  // Both are queued at once, but only the first push, which makes the length 1, starts the show.
  for (const name of ['花', '车']) shows.handleShowAuctionReward(reward(name));
  const seen: unknown[] = [];
  // Each look comes before its wait, so they fall at 0, 4.9, 5.1, 6.1 and 11.1 seconds, and the
  // last one at 13.1. The first reward ends at 5, the second runs from 6 to 11.
  for (const seconds of [4.9, 0.2, 1, 5, 2]) {
    seen.push(shows.reward?.name);
    await later(seconds);
  }
  expect([...seen, shows.reward]).toEqual(['花', '花', undefined, '车', undefined, undefined]);
});

test('a light is heard only if its bidder is among the three whose lights are seen', async () => {
  const { tell } = await auctionRoom();
  // Bidder 13 is fourth in the list and 12 is third, so the two calls below lie on either side of
  // the limit.
  const rank = (lit: number) => ({
    data: { role: { bidder: [BEST, 11, 12, 13].map((id) => ({ id, score: 30, light_level: id === lit ? 1 : 0 })) } },
  });
  tell(Change.bids, rank(13));
  await later(1);
  expect(AudioUtil.playAuctionLightSFX).not.toHaveBeenCalled();
  tell(Change.bids, rank(12));
  await later(1);
  expect(AudioUtil.playAuctionLightSFX).toHaveBeenCalledOnce();
});

test('a light plays for its bidder only, the newest one, for twelve seconds', async () => {
  const { shows } = await auctionRoom();
  // The film's only byte is the last character of its path, which tells the films apart. Level 1
  // takes three seconds to load and so arrives after level 2, though it was asked for first; it
  // must not replace the newer one.
  vi.spyOn(MorvaDownloadManager, 'getFileBufferData').mockImplementation(async (path) => {
    const level = Number(path.at(-1));
    await new Promise((done) => setTimeout(done, level === 1 ? 3000 : 0));
    return new Uint8Array([level]);
  });
  for (const level of [1, 2]) emiter.emit('auction_show_light_svga', { id: BEST, path: `http://a/${level}`, level });
  await later(5);
  expect([shows.lights.filmOf(BEST), shows.lights.filmOf(STAR)]).toEqual([new Uint8Array([2]), undefined]);
  // Now 13 seconds after the start, one more than a light lasts.
  await later(8);
  expect(shows.lights.filmOf(BEST)).toBeUndefined();
});
