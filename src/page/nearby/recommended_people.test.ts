/*
 * Checks `RecommendedPeople` against a mocked server call and under fake timers. Each test starts
 * with a list that has begun but whose first page has not arrived; `settle` lets it land. The
 * tests then change the answer, pull or emit an event, and compare the rows or the requests made.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { nearbyAction } from '#/api/nearby_action';
import { ReportErrorManager } from '#/api/upload_action';
import { emiter } from '#/base/events';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { RecommendedPeople } from './recommended_people';

/**
 * A function of its own, so that its return type can serve as the type of `ask`.
 */
const spy = () => vi.spyOn(nearbyAction, 'doGetNearbyRecommendList');
let ask: ReturnType<typeof spy>;
let list: RecommendedPeople;

/** Twelve people from this id on, so that the screen is full. */
function page(first: number, beside: object = {}, count = 12) {
  // `beside` is spread last and so can replace `has_more` or `extra`. `page(101)` holds the ids
  // 101 to 112.
  const data = Array.from({ length: count }, (_, i) => ({ id: first + i }));
  return new ApiResponse(0, '', data, { data, extra: '{"seen":1}', has_more: 1, ...beside }) as never;
}
/**
 * Advancing by zero lets pending promises resolve without reaching the waits of a second or more.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
/**
 * Notes have an `id` too, so 'age_expand' turns up among the numbers.
 */
const shown = () => list.rows.map(({ id }) => id).join(' ');
/** The page and what goes with it, of each request. */
const asked = () => ask.mock.calls.map(([, extra, number]) => `${number}${extra}`);

// The mocks must be in place before `begin`, which asks for the first page.
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  vi.spyOn(connectivity, 'current').mockResolvedValue('wifi');
  vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {});
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  ask = spy().mockResolvedValue(page(1));
  list = new RecommendedPeople().begin();
});
afterEach(() => list.end());

// In `asked`, '1{"seen":1}' is page 1 with the extra text of the answer before it. Ages and area
// change together, yet only one request follows, from page 0 and without extra. `slice(3)` leaves
// the two conditions as they are sent.
test('a pull goes on where the server stopped; other conditions begin anew, once', async () => {
  await settle();
  ask.mockResolvedValue(page(101));
  void list.refresh();
  await settle();
  expect(shown()).toMatch(/^101 .* 112$/);
  SelectAgeAndAreaManager.choose({ ages: { min: 20, max: 30 }, area: '江苏' });
  await settle();
  expect(asked()).toEqual(['0', '1{"seen":1}', '0']);
  expect(ask.mock.lastCall?.slice(3)).toEqual(['20-30', '江苏省']);
});

// `has_more: 0` puts the mark back to the start, so the third request equals the first.
test('after the last of them a pull brings the first again', async () => {
  await settle();
  ask.mockResolvedValueOnce(page(101, { has_more: 0 }));
  await list.refresh();
  await list.refresh();
  expect(asked()).toEqual(['0', '1{"seen":1}', '0']);
});

// The single failing answer is used up first; the retry a second later gets the good one.
test('a failed pull keeps them in sight and is tried again', async () => {
  await settle();
  ask.mockResolvedValueOnce(new ApiResponse(500, '忙') as never).mockResolvedValue(page(101));
  void list.refresh();
  await settle();
  expect(shown()).toMatch(/^1 /);
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown()).toMatch(/^101 /);
});

// An index of 2 leaves two people above the note, here 101 and 102.
test.each([
  [1, 'age_expand'],
  [2, 'area_expand'],
])('with flag %i the list says from where on it looks further', async (expland_flag, note) => {
  ask.mockResolvedValue(page(101, { expland_flag, expland_index: 2 }));
  void list.refresh();
  await settle();
  expect(shown()).toMatch(new RegExp(`^101 102 ${note} 103 `));
});

test('whoever was greeted elsewhere can be written to', async () => {
  await settle();
  emiter.emit('thumbsUpSuccess', { userId: 2 });
  expect(list.rows.filter((row) => row instanceof UserInfo && row.isLike).map(({ id }) => id)).toEqual([2]);
});

// Twenty moves are allowed, and ten seconds later the count is back at zero, so twenty more stay
// silent. Of the last two, the first is the 21st and is reported; the second opens a new count,
// which leaves one report in all.
test('the server is told where the place of the user is found all the time', async () => {
  const report = vi.spyOn(ReportErrorManager, 'reportError').mockResolvedValue(true);
  const find = (times: number) => Array.from({ length: times }, () => emiter.emit('reload-recommend-data'));
  find(20);
  await vi.advanceTimersByTimeAsync(10_000);
  find(20);
  expect(report).not.toHaveBeenCalled();
  find(2);
  expect(report.mock.calls).toEqual([
    [expect.stringMatching(/^网络请求异常：uid=7，time=.*，null，当前版本=.* build /)],
  ]);
});
