/*
 * Tests how a list of one kind of rooms, with recommended ones at its end, handles answers that
 * come late, name another kind or bring few rooms. Both requests are mocked: the live rooms answer
 * at once, while those of the list wait until a test resolves them by their kind. The tests then
 * compare the ids in the two parts of the list.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DatingQueryResponse, datingAction } from '#/api/dating_action';
import { testServices } from '#/features/room/test_room';
import * as toasts from '#/utils/toast/toast_util';
import { SevenRooms } from './hall_lists';

/**
 * Each character becomes a room: digits are LIVE, letters VOICE. With has_more at 0 the list
 * counts as complete, which the recommendations depend on.
 */
const page = (ids: string, more = {}) =>
  DatingQueryResponse.fromJson(
    {
      room_list: [...ids].map((room_id) => ({
        room_id,
        room_type: room_id < 'a' ? 'LIVE' : 'VOICE',
        creator: { id: 1 },
      })),
      has_more: 0,
      ...more,
    },
    { received: ids.length },
  );
/**
 * Moves the clock by nothing but lets pending promises run, so an answer reaches the rows and the
 * recommendations behind them.
 */
const wait = () => vi.advanceTimersByTimeAsync(0);
let list: SevenRooms;
let answers: Map<number, (answer: DatingQueryResponse) => void>;
const shown = () => [list.rows, list.recommended].map((places) => places.map(({ room }) => room.roomId).join(''));

beforeEach(async () => {
  vi.useFakeTimers();
  testServices();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(datingAction, 'doGetList').mockResolvedValue(page('1a2'));
  answers = new Map();
  // Holds one resolver per kind; a newer request for the same kind replaces the older resolver.
  vi.spyOn(datingAction, 'doGetSevenFriendList').mockImplementation(
    (_start, _flag, { selectTab = 0 } = {}) => new Promise((resolve) => answers.set(selectTab, resolve)),
  );
  // Comes after the mocks because beginning already sends the request for kind 0.
  list = new SevenRooms().begin();
});
afterEach(() => {
  list.end();
  vi.useRealTimers();
});

test('a kind that is chosen while a page loads is asked for at once, and the older answer changes nothing', async () => {
  list.choose(2);
  answers.get(0)?.(page('xyz', { tab_current: 0 }));
  await wait();
  expect([list.chosen, shown()]).toEqual([2, ['', '']]);
  answers.get(2)?.(page('v', { tab_current: 2 }));
  await wait();
  expect([list.chosen, shown()]).toEqual([2, ['v', '12']]);
  expect(toasts.showToastWidget).not.toHaveBeenCalled();
});

test('the server may choose another kind, and says so', async () => {
  list.choose(2);
  answers.get(2)?.(page('v', { tab_current: 0 }));
  await wait();
  expect([list.chosen, vi.mocked(toasts.showToastWidget).mock.calls]).toEqual([0, [['暂无所选类型，已为您自动推荐']]]);
});

// One room is below the limit of six, so "1a2" adds 1 and 2; six rooms are not below it, and the
// recommendations go.
test('others are recommended as long as few rooms run', async () => {
  answers.get(0)?.(page('v'));
  await wait();
  expect(shown()).toEqual(['v', '12']);
  void list.pull();
  answers.get(0)?.(page('uvwxyz'));
  await wait();
  expect(shown()).toEqual(['uvwxyz', '']);
});
