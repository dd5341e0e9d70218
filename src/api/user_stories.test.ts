/*
 * Calls the user, dating, recommendation and task actions against a server that is played by
 * stubs, and checks what they make of good, empty, senseless and refused answers. A row of a table
 * holds a label, a function that makes the call, and the answer for it; the test first stubs the
 * answer, then makes the call, then compares. The first table is about the value that comes back,
 * the second also about how often a toast is shown. The logged-in user and the stubbed toast are
 * set up before each test, as the actions reach both through shared objects and not through
 * arguments.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { ApiResponse } from './api_common';
import { datingAction } from './dating_action';
import { Fetcher } from './fetcher';
import { recommendAction } from './recommend_action';
import { RandomLiveRoomLevel, TaskAction } from './task_center_action';
import { userAction } from './user_action';

/**
 * In milliseconds, so 1,800,000,000 seconds. That is far from the 5 which the server gives as its
 * time below: a result of 5 can't have come from the device's clock.
 */
const now = 1_800_000_000_000;

beforeEach(() => {
  // Only Date is replaced, and it stands still at this moment. Timeouts and promises stay real, so
  // an awaited call can finish without a test having to move the time on.
  vi.useFakeTimers({ toFake: ['Date'], now });
  // Nothing is drawn, but the calls are still recorded, which the second table counts.
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  // User 1 is logged in, while the users and hosts asked about below have the id 2, so nobody here
  // asks about themselves.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
});
afterEach(() => {
  // The instance is shared by whatever runs in this module, so the login has to be taken back, or
  // it would outlast its test.
  Dadavav.instance.currentLogonUser = undefined;
});

/** Has the server answer everything so. */
function answer(data: unknown, { code = 0, json = {} } = {}) {
  // Code 0 is success. The message is the same for every code, and comes back as "errorMsg" in the
  // rows for code 500. The cast lets a row pass data of a wrong shape, which the types would
  // otherwise forbid. "json" is separate from the data: the server's time is given there.
  const response = new ApiResponse(code, '忙', data as never, json);
  // Both ways of asking get the same response, so a row needn't know which of them its action
  // uses.
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(response);
  vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(response);
}

/**
 * Complete enough to be kept: it has a creator. The rows put it next to a room "x" without one,
 * which has to be dropped.
 */
const room = { room_id: 'r', creator: { id: 2 } };
/**
 * Decorations are grouped by scene. This has some for "live", the scene that is asked for below; a
 * row with only "hall" must give undefined.
 */
const badge = { live: { medal: [{ url: 'a.png' }] } };
/**
 * These are functions because the tables are built while the module loads, before any answer is
 * stubbed. A call made right there would go out without its stub.
 */
const hall = () => datingAction.doGetList(0, '', '');
const rooms = () => recommendAction.doGetRecommendList(0);
const time = () => userAction.doGetServerTimestampInSeconds();
const decorations = () => userAction.doGetOtherUserActivityResource(2, 'live');
/**
 * In both tables: the first checks which room is chosen, the second what happens with no room to
 * choose from and with a refusal.
 */
const random = () => TaskAction.randomMatchNormalLiveRoom(RandomLiveRoomLevel.normal, {});

/**
 * What the hall makes of "room_list" and "has_more". The list has one entry though the server sent
 * two, as the room without a creator is left out.
 */
const page = { hasMore: 0, roomList: [{ roomId: 'r' }] };
/**
 * Common to the hall's rows without a usable list. "hasMore" is 1 here even where the code is 0
 * but the data is missing, so an empty answer isn't taken for the end of the list.
 */
const failed = { roomList: [], hasMore: 1, timestamp: 0 };

// After the label and the call come the two arguments of answer(), then the result. Undefined data
// with {} is a success that brings nothing, which is not the same as code 500: the hall reports
// errorCode 0 for the one and 500 with its message for the other. A list that is the text "none"
// gives -1, although the server's own code was 0.
test.each<[what: string, call: () => Promise<unknown>, ...answer: Parameters<typeof answer>, result: unknown]>([
  ['the server knows the time', time, undefined, { json: { server_time: 5 } }, 5],
  ['a time that is none', time, undefined, { json: { server_time: '5' } }, undefined],
  ['no time', time, undefined, { code: 500, json: { server_time: 5 } }, undefined],
  ['a nickname', () => userAction.doGetRandomNickname(1), '晚风', {}, '晚风'],
  ['no nickname', () => userAction.doGetRandomNickname(1), { nick: '晚风' }, {}, ''],
  ['an answer without its user', () => userAction.doGetOtherUserInfo(2), {}, {}, undefined],
  ['decorations', decorations, badge, {}, expect.objectContaining({ scene: 'live' })],
  ['decorations for elsewhere', decorations, { hall: {} }, {}, undefined],
  ['rooms, one without a host', hall, { room_list: [room, { room_id: 'x' }], has_more: 0 }, {}, page],
  ['a hall without data', hall, undefined, {}, { errorCode: 0, ...failed }],
  ['a hall that is closed', hall, undefined, { code: 500 }, { errorCode: 500, errorMsg: '忙', ...failed }],
  ['a hall that makes no sense', hall, { room_list: 'none' }, {}, { errorCode: -1, ...failed }],
  ['nothing to recommend', rooms, {}, {}, { errorCode: 0, roomList: [], bannerList: [], strangerRoomList: [] }],
  ['no recommendations', rooms, undefined, { code: 500 }, { errorCode: 500, errorMsg: '忙', showMinSize: 0 }],
  [
    'one without its host',
    rooms,
    { list: [{ owner: 1 }, { user: { id: 2 } }] },
    {},
    { roomList: [{ user: { id: 2 } }] },
  ],
  ['random rooms', random, [room, { room_id: 'x' }], {}, { roomId: 'r' }],
])('%s', async (_what, call, data, how, result) => {
  // Has to come before the call, which would otherwise meet the stubs of an earlier row or none.
  answer(data, how);
  // Expected objects are compared in part: fields they don't name may be there too. Lists in them
  // must still have the same length, which is how a room or host that should have been dropped is
  // noticed. Undefined, texts and numbers have to be exactly the same.
  const made = await call();
  if (typeof result === 'object') expect(made).toMatchObject(result as object);
  else expect(made).toBe(result);
});

// The columns are label, call, data, code, result and number of toasts. Code 0 alone isn't enough
// for a reward: without data it gives false and one toast, just as code 1501 does. An empty list
// of rooms still gives a RoomInfo and no toast, while code 500 gives undefined and one.
test.each([
  ['a reward that is granted', () => TaskAction.signInReward(true), {}, 0, true, 0],
  ['a reward without data', () => TaskAction.signInReward(true), undefined, 0, false, 1],
  ['a refused reward', () => TaskAction.signInReward(true), {}, 1501, false, 1],
  ['no days to sign in', () => TaskAction.getSignInTaskData(), { sign_task: [] }, 0, undefined, 1],
  ['an empty list of rooms', async () => (await random()) instanceof RoomInfo, [], 0, true, 0],
  ['a room that nobody could choose', random, undefined, 500, undefined, 1],
])('%s is told where it has to be', async (_what, call, data, code, result, toasted) => {
  // Only the code is passed on, so "json" stays empty in all these rows.
  answer(data, { code });
  // Compared by identity, so the row for the empty list turns its room into true or false itself.
  expect(await call()).toBe(result);
  // An exact number: a failure that is told twice fails the test as well as one that isn't told.
  expect(toasts.showToastWidget).toHaveBeenCalledTimes(toasted);
});
