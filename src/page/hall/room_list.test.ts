/*
 * Drives a real `LiveRooms` against a stubbed request. Each request is recorded with its start and
 * occasion and stays open until the test answers it, so a test can decide which answer comes late,
 * fails or never arrives. Time is faked as well, which makes the waits between tries exact. A
 * fresh list begins before each test and is ended after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DatingQueryResponse, datingAction } from '#/api/dating_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { askForFirstRooms } from '#/features/start/first_rooms';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { LiveRooms } from './hall_lists';

type Ask = Parameters<typeof datingAction.doGetList>;
let list: LiveRooms;
let _tellConnection: (connection: Connection) => void;
/**
 * Requests in the order in which they were made. `occasion` is the fourth argument of the real
 * call.
 */
let asked: { start: number; occasion: Ask[3]; answer: (answer: DatingQueryResponse) => Promise<void> }[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(connectivity, 'current').mockResolvedValue('wifi');
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    _tellConnection = listener;
    return () => {};
  });
  asked = [];
  vi.spyOn(datingAction, 'doGetList').mockImplementation(
    (start, _ages, _area, occasion) =>
      new Promise((resolve) => {
        const answer = async (given: DatingQueryResponse) => {
          resolve(given);
          // Advancing by zero lets the promises that hang on the answer run, so the rows are up to
          // date when `answer` returns.
          await vi.advanceTimersByTimeAsync(0);
        };
        asked.push({ start, occasion, answer });
      }),
  );
  // Comes after the stubs, because beginning already sends the first request; each test therefore
  // starts with one open.
  list = new LiveRooms().begin();
});
afterEach(() => list.end());

/** "a b2" are the rooms a and b, the latter with the topic 2; "?" is one that can't be shown. */
function page(rooms: string, more = {}) {
  // Splitting an empty text gives one empty string; the filter turns that into a page without
  // rooms.
  const ids = rooms.split(' ').filter(Boolean);
  const room_list = ids.map((id) => (id === '?' ? {} : { room_id: id[0], topic: id[1], creator: { id: 1 } }));
  // `received` counts all ids, also those of rooms that are dropped below. The list needs it to
  // know where the next page starts.
  const made = DatingQueryResponse.fromJson(
    { room_list, timestamp: 7, has_more: 1 },
    { received: ids.length, ...more },
  );
  made.roomList = made.roomList.filter(({ creator }) => creator);
  return made;
}
const failed = new DatingQueryResponse({ errorCode: 500, errorMsg: '忙' });
const shown = () => list.rows.map(({ room }) => `${room.roomId}${room.topic}`).join(' ');
/**
 * Answers the latest request. Older ones have to be picked from `asked`.
 */
const answer = (given: DatingQueryResponse) => asked.at(-1)?.answer(given);

test('a room that comes again keeps its place and shows its news; the next page begins after all that came', async () => {
  await answer(page('a b ? c'));
  const [, b] = list.rows;
  void list.more();
  // Three rooms are shown but four came, so the next page starts at 4. Starting at 3 would fetch c
  // again. The timestamp of the first page goes along.
  expect(asked.at(-1)).toMatchObject({ start: 4, occasion: { timestamp: 7 } });
  await answer(page('d b2 d3'));
  // d comes twice in one page and is shown once, with its later topic. The second place must still
  // be the same object, not merely an equal one, since the grid remembers places by identity.
  expect([shown(), list.rows[1]]).toEqual(['a b2 c d3', b]);
});

test('a page without a new room is passed over once', async () => {
  await answer(page('a'));
  void list.more();
  // The first page held 1 room, so the next starts at 1. Its 2 rooms can't be shown, and the list
  // goes on by itself from 3. That page brings nothing new either, but no further request follows
  // until `more` is called.
  for (const rooms of ['? ?', 'a']) await answer(page(rooms));
  expect(asked.map(({ start }) => start)).toEqual([0, 1, 3]);
  void list.more();
  await answer(page(''));
  expect([shown(), list.noMore, asked.length]).toEqual(['a', true, 4]);
});

test('what is shown stays until the new list is there, also where it fails', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  await answer(page('a b'));
  void list.pull();
  // The second pull finds the first still under way and sends nothing, so the count stays at 2.
  void list.pull();
  expect([asked.length, shown()]).toEqual([2, 'a b']);
  await answer(failed);
  expect([shown(), toast.mock.calls]).toEqual(['a b', [['忙']]]);
  // The failed pull is tried again after a second without another gesture, and its answer then
  // replaces all the rows.
  await vi.advanceTimersByTimeAsync(1000);
  await answer(page('c a2'));
  expect(shown()).toBe('c a2');
});

test('a newer load makes those before it void: rooms of two areas never mix', async () => {
  await answer(page('a b'));
  void list.more();
  // The second request, for the next page, is still open when the change of area starts a third.
  // Its late answer must not add c.
  const [, older] = asked;
  emiter.emit('update_user_area_age', {});
  await older?.answer(page('c'));
  expect(shown()).toBe('a b');
  // The first attempt and its five repeats all fail; 6 seconds outlast even the longest wait. The
  // later `retry` must still be a load from 0 and not the next page of the old list.
  for (let tries = 0; tries < 6; tries++) {
    await answer(failed);
    await vi.advanceTimersByTimeAsync(6000);
  }
  void list.retry();
  expect(asked.at(-1)).toMatchObject({ start: 0, occasion: { refreshFlag: 1 } });
  await answer(page('d'));
  expect(shown()).toBe('d');
});

test('a first page that fails is tried again five times, later each time, and then when the user wants it', async () => {
  for (const seconds of [1, 2, 3, 4, 5]) {
    const { length } = asked;
    await answer(failed);
    // One millisecond before the time is up nothing may have been sent; the next one brings the
    // request. The waits are 1, 2, 3, 4 and 5 seconds.
    await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
    expect(asked.length).toBe(length);
    await vi.advanceTimersByTimeAsync(1);
    expect(asked.length).toBe(length + 1);
  }
  await answer(failed);
  // After six requests in all the list gives up, and a minute passes without another.
  await vi.advanceTimersByTimeAsync(60_000);
  expect([asked.length, list.hasFailed]).toEqual([6, true]);
  void list.retry();
  await answer(page('a'));
  expect([shown(), list.hasFailed]).toEqual(['a', false]);
});

test('it begins anew when it is seen again after the time that the server sets', async () => {
  await answer(page('a'));
  const seconds = DorvZTConfigManager.instance.autoRefreshTime;
  // Exactly the set time isn't enough yet; it has to be exceeded, here by one millisecond. The
  // event for another tab doesn't count either.
  await vi.advanceTimersByTimeAsync(seconds * 1000);
  emiter.emit('auto_refresh_current_index', 'live');
  expect(asked.length).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  emiter.emit('auto_refresh_current_index', 'chat');
  expect(asked.length).toBe(1);
  emiter.emit('auto_refresh_current_index', 'live');
  expect(asked.at(-1)).toMatchObject({ start: 0, occasion: { pullRefresh: 1 } });
});

test('after the end was reached, a list that begins anew has an end of its own', async () => {
  await answer(page('a'));
  void list.more();
  await answer(page(''));
  // The empty page before this has set `noMore`. The new first page must clear it, or `more` would
  // send nothing.
  emiter.emit('refresh-dating-force');
  await answer(page('b'));
  void list.more();
  expect([list.noMore, asked.at(-1)?.start]).toEqual([false, 1]);
});

test('the first rooms were asked for by the start, for one user and for a moment', async () => {
  const { instance } = Dadavav;
  // Returns how many requests were sent from the early one on: 1 means that the new list took over
  // that request, 2 that it sent its own. The default for `user` is read before the body changes
  // the logged-on user; in the first call there is none, so user 7 stays.
  const enter = (ms = 0, user = instance.currentLogonUser) => {
    list.end();
    asked = [];
    instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
    askForFirstRooms();
    if (user) instance.currentLogonUser = user;
    vi.advanceTimersByTime(ms);
    list = new LiveRooms().begin();
    return asked.length;
  };
  expect(enter()).toBe(1);
  await answer(page('a b'));
  expect(shown()).toBe('a b');
  // The early answer serves one load: a refresh sends a request of its own.
  void list.refresh({ timestamp: -1 });
  expect(asked).toHaveLength(2);
  // Ten seconds make the early request too old, and one made for user 7 isn't used for user 8.
  expect([enter(10_000), enter(0, new UserInfo({ id: 8, session: 't' }))]).toEqual([2, 2]);
  // The instance is shared and outlives the test, so the user is taken out again.
  instance.currentLogonUser = undefined;
});
