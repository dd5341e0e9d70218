/*
 * Enters a wish auction room as the user `ME`, plays the messages and answers of the server to it,
 * and checks who is heard on the mic, what is shown and what the user is told. The shared `record`
 * is what the mocked load answers with and what `tell` builds its messages on, so a test changes
 * it before the load or message that should carry the change. Time is faked: after a message,
 * loading and changes on the mic go on only when a test advances the clock, mostly with `rest`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, promptAtOnce, stream, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { streamEngine } from '#/platform/stream/engine';
import { Change, Result } from './auction_controller';
import * as questions from './round_questions';

/**
 * `ME` is the logged-on user. The record of `beforeEach` gives parts to `OWNER` and `STAR` only,
 * so `ME` and `FAN` have none until a message names them.
 */
const [OWNER, ME, STAR, FAN] = [1, 5, 7, 8];
/**
 * Nicks from messages and the record start with "old", those from the mocked profile request with
 * "new", so a test can tell which source was shown.
 */
const people = (...ids: number[]) => ids.map((id) => ({ id, nick: `old ${id}` }));
const one = (id: number) => people(id)[0];

let record: Json;
let services: ReturnType<typeof testServices>;
/** Holds back the answers of the server until they are let go. */
let hold: Promise<void> | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  // The real name flag lets this user come to the mic without a prompt. The test of the
  // uncertified bidder replaces the user before entering the room.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.female, userFlag: UserFlag.realName });
  record = { record_id: 'r_1', role: { owner: one(OWNER), auctioneer: one(STAR) } };
  hold = undefined;
  services = testServices();
  testPhone();
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: `new ${id}` }));
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockImplementation(async () => {
    // Copied before the wait: a held answer gives the record as it was when asked for, and changes
    // made to an answer don't reach `record`.
    const answer = new ApiResponse(0, '', structuredClone(record));
    await hold;
    return answer;
  });
});
afterEach(async () => {
  // Rooms are left while the clock is still faked and the user still logged on, the conditions
  // under which they ran.
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * Longer than the 50 ms a light waits after a bid. The async variant also lets promises settle
 * between timers.
 */
const rest = () => vi.advanceTimersByTimeAsync(200);

/**
 * Enters a room in which the users `onMic` already have running streams. It doesn't wait for the
 * record, so a test that needs it loaded calls `rest` first.
 */
async function auctionRoom(...onMic: number[]) {
  const room = await enteredRoom(
    { roomType: 'ROOMPLAY', owner: OWNER },
    onMic.map((uid) => stream(uid, 1)),
  );
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  const { auction, auctionMic } = room;
  if (!auction || !auctionMic) throw new Error('no auction');
  // `role` replaces the whole role of the record, while fields such as `record_id` stay. So
  // `tell(Change.vips)` sends no seats at all, which empties them. `more` lies beside `data`,
  // where `auction_result` is read.
  const tell = (type: Change, role: Json = {}, more: Json = {}) =>
    auction.handleUpdateAuction({ type, data: { ...record, role }, ...more });
  const heard = () => room.getOnLiveUsers().flatMap(({ publisher }) => publisher?.id ?? []);
  return { room, auction, auctionMic, tell, heard };
}

test('users without a part are taken off the mic, but not before the record is loaded', async () => {
  let letGo = () => {};
  hold = new Promise((done) => {
    letGo = done;
  });
  const { heard, tell } = await auctionRoom(OWNER, STAR, FAN);
  // Every message makes the mic check who belongs there. `FAN` has no part, but stays as long as
  // the load is held.
  tell(Change.auctioneer, { auctioneer: one(STAR) });
  await rest();
  expect(heard().sort()).toEqual([OWNER, STAR, FAN]);
  letGo();
  await rest();
  expect(heard().sort()).toEqual([OWNER, STAR]);

  tell(Change.bids, { bidder: people(FAN) }); // the stream ran all the time
  await rest();
  expect(heard().sort()).toEqual([OWNER, STAR, FAN]);
});

test('a bidder is shown with his newest profile and his bid', async () => {
  const { auction, tell } = await auctionRoom();
  await rest();
  tell(Change.bids, { bidder: [{ ...one(FAN), score: 9 }] });
  await rest();
  expect(auction.rankController.bidders[0]).toMatchObject({ id: FAN, score: 9, nick: `new ${FAN}` });
});

test('the end of a round is loaded again after a lost answer', async () => {
  const { auction, tell } = await auctionRoom();
  await rest();
  // Fails a single load. The next one falls back to the answer of `beforeEach`.
  vi.mocked(auctionAction.doGetAuctionInfo).mockResolvedValueOnce(new ApiResponse(-1, '网络连接失败'));
  record = { ...record, state: 1 };
  // The message carries `r_1`, the round already loaded. A sale with another record id would be
  // ignored and load nothing.
  tell(Change.result, {}, { auction_result: Result.sold });
  await vi.advanceTimersByTimeAsync(6000);
  expect(auction.getAuctionState()).toBe(1);
  expect(services.toast).toEqual([]); // the bid may have been made just now
});

test.each([
  ['confirmed', true, ['default'], '0'],
  ['cancelled', false, [], '1'],
])('passing a wish in is %s', async (_how, isSure, sent, condition) => {
  const end = vi.spyOn(auctionAction, 'doEndGame').mockResolvedValue(new ApiResponse(0));
  const upload = vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(questions, 'askToPassIn').mockResolvedValue(isSure);
  const { room } = await auctionRoom();
  await rest();
  await room.auctionRounds?.showClickVolErrorDialog();
  expect(end.mock.calls.map(([, , how]) => how)).toEqual(sent);
  // Without a matching upload, `told` is undefined and the expectation below fails, instead of the
  // destructuring throwing.
  const [, , told] = upload.mock.calls.find(([id]) => id === 'play_auction_click_pass_in') ?? [];
  expect(told).toMatchObject({ condition, auction_id: 'r_1', uid: String(STAR) });
});

test('a bidder comes to the mic once, and after leaving it only by himself or with a new place in the rank', async () => {
  const { auctionMic, heard, room, tell } = await auctionRoom();
  await rest();
  const bids = () => tell(Change.bids, { bidder: people(ME) });
  bids();
  // The second message comes before the first has had time to take effect, yet only one request to
  // join may go out.
  bids();
  await rest();
  expect(heard()).toEqual([ME]);
  expect(services.said.filter(([kind]) => kind === 'joinLiveRequest')).toHaveLength(1);

  await room.mic.handleGuestOffLive();
  // The same place in the rank as before he left, so it doesn't bring him back.
  bids();
  await rest();
  expect(heard()).toEqual([]);
  await auctionMic.startSelfPublish();
  expect(heard()).toEqual([ME]);

  // An empty rank takes his part away. The bid after it is therefore a new place, and brings him
  // to the mic without his doing.
  tell(Change.bids);
  await rest();
  expect(heard()).toEqual([]);
  bids();
  await rest();
  expect(heard()).toEqual([ME]);
});

test('an uncertified bidder is asked for his real name once, not with every bid', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.female });
  const { heard, room, tell } = await auctionRoom();
  const prompt = vi.spyOn(room.newRequestJoinLiveUsersController, 'handleRealNameCertificatePrompt').mockReturnValue();
  promptAtOnce();
  for (let times = 0; times < 3; times++) {
    tell(Change.bids, { bidder: people(ME) });
    await rest();
  }
  expect(prompt).toHaveBeenCalledOnce();
  expect(heard()).toEqual([]);

  tell(Change.vips, { v1: one(ME) }); // the server has given the user a seat
  await rest();
  expect(heard()).toEqual([ME]);
});

test('a user whom the server refuses the mic is told so once, and can try again himself', async () => {
  const { auctionMic, heard, tell } = await auctionRoom();
  await rest();
  const { link } = services.server;
  services.server.link = { errorCode: 5, errorMsg: '请稍后再试' };
  tell(Change.vips, { v1: one(ME) });
  // Bids of another user leave the seat of `ME` alone but make the mic check again each time. The
  // refusal must not be shown with each check.
  for (let times = 0; times < 3; times++) {
    await rest();
    tell(Change.bids, { bidder: people(FAN) });
  }
  expect([services.toast, heard()]).toEqual([['请稍后再试'], []]);
  services.server.link = link;
  await auctionMic.startSelfPublish();
  expect(heard()).toEqual([ME]);
});

test('a bidder who has given up his seat leaves the mic when others outbid him, even if the server refused to free the seat', async () => {
  const { auctionMic, heard, room, tell } = await auctionRoom();
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  await rest();
  tell(Change.vips, { v1: one(ME) });
  await rest();
  vi.mocked(auctionAction.doUpdateRole).mockResolvedValue(new ApiResponse(400));
  await room.mic.handleGuestOffLive();
  tell(Change.bids, { bidder: people(ME) });
  await auctionMic.startSelfPublish();
  await rest();
  expect(heard()).toEqual([ME]);
  // The new rank names only `FAN`, so `ME` has no place in it any more. The seat he gave up must
  // not keep him on the mic, although the server answered 400.
  tell(Change.bids, { bidder: people(FAN) });
  await rest();
  expect(heard()).toEqual([]);
});

test('a user who loses his seat on the way to the mic leaves it again', async () => {
  const { heard, room, tell } = await auctionRoom();
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  await rest();
  room.publishing.isWilling = false;
  // Takes the seat away from within the start of the stream. It is set before the seat is given,
  // since coming to the mic begins with that message.
  testPhone().meanwhile.start = () => tell(Change.vips);
  tell(Change.vips, { v1: one(ME) });
  await rest();
  expect(heard()).toEqual([]);
});

test('a user who loses his seat during a lost connection doesn’t return to the mic, and comes there with the next seat', async () => {
  const { heard, room, tell } = await auctionRoom();
  await rest();
  room.publishing.agree();
  tell(Change.vips, { v1: one(ME) });
  await rest();
  expect(heard()).toEqual([ME]);
  vi.mocked(streamEngine.room.login).mockResolvedValueOnce({ code: 1, streams: [] });
  // Not awaited, because the recovery goes on only while the clock is advanced below.
  void room.recovery.onLiveRoomDisconnect(1);
  await vi.advanceTimersByTimeAsync(5000);
  tell(Change.vips); // messages are back before the streams
  await vi.advanceTimersByTimeAsync(10_000);
  expect(heard()).toEqual([]);
  room.publishing.agree();
  tell(Change.vips, { v1: one(ME) });
  await rest();
  expect(heard()).toEqual([ME]);
});

test('a host who seats an uncertified user isn’t asked for his own real name', async () => {
  const { auctionMic, room } = await auctionRoom();
  const prompt = vi.spyOn(room.newRequestJoinLiveUsersController, 'handleRealNameCertificatePrompt').mockReturnValue();
  vi.mocked(auctionAction.doUpdateRole).mockResolvedValue(new ApiResponse(750, '对方还没有实名'));
  // The same answer, 750, is given for both users. For `FAN` its text is shown to the host; for
  // `ME`, below, it leads to the prompt.
  await auctionMic.handleUserJoinLive(FAN, 'auctioneer', { behavior: 1 });
  expect([prompt.mock.calls.length, services.toast]).toEqual([0, ['对方还没有实名']]);
  await auctionMic.handleUserJoinLive(ME, 'auctioneer');
  expect(prompt).toHaveBeenCalledOnce();
});

test('the record is loaded again after the user has joined the room once more', async () => {
  const { auction, room } = await auctionRoom();
  await rest();
  vi.spyOn(room.actionAgent, 'joinRoom').mockResolvedValue({ errorCode: 0, errorMsg: '' });
  // No message tells of this change, so only a new load can make `FAN` the auctioneer.
  record = { ...record, role: { auctioneer: one(FAN) } };
  await room.profiles.handleUserReJoinRoom();
  await rest();
  expect(auction.checkUserIsAuctioneer(FAN)).toBe(true);
});

test.each([
  ['an auctioneer without a wish gives his seat back on leaving', undefined, true],
  ['an auctioneer with a wish on offer keeps his seat', { goods: 'g', expire: 60, gift: { id: 4 } }, false],
])('%s', async (_what, lot, isGivenBack) => {
  // Set before entering, as the room loads the record on entry.
  record = { ...record, lot, role: { auctioneer: one(ME) } };
  const { auction, room } = await auctionRoom();
  await rest();
  await room.leaveRoom();
  await rest();
  expect(vi.mocked(auctionAction.doUpdateRole).mock.calls.map(([, op, uid, , role]) => [op, uid, role])).toEqual(
    isGivenBack ? [['del', ME, 'auctioneer']] : [],
  );
  expect(auction.checkUserIsAuctioneer(ME)).toBe(!isGivenBack);
});

// A count of 0 doesn't mean that a light is reached: 6 gifts lack 4 to the light at 10, but give
// 0, while 7 give 3. Likewise 18 give 7, which puts the next light at 25, and 17, lacking 8, still
// give 0.
test.each([
  [0, 0, ''],
  [6, 0, ''],
  [7, 3, ''],
  [10, 0, 'images/auction_light_1.png'],
  [17, 0, 'images/auction_light_1.png'],
  [18, 7, 'images/auction_light_1.png'],
  [40, 10, 'images/auction_light_2.png'],
  [50, 0, 'images/auction_light_3.png'],
  [99, 1, 'images/auction_light_3.png'],
  [100, 0, 'images/auction_light_4.png'],
])('after %i gifts, %i are missing to the next light', async (amount, missing, icon) => {
  const { lights } = (await auctionRoom()).auction;
  expect([lights.getLightTipCount(amount), lights.getLighPicPath(amount)]).toEqual([missing, icon]);
});
