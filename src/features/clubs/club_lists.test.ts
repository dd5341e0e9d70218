/*
 * Checks how MyClubs joins the user's own clubs and the recommended ones into one list: where the
 * border between them lies, what a failed request leaves standing, and how an application made
 * elsewhere reaches its row. The server calls are mocked, while the paging runs for real. The
 * instance under test is kept in one variable, so that it can be ended after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { emiter } from '#/base/events';
import { Group, JoinFlag } from '#/model/group';
import * as toasts from '#/utils/toast/toast_util';
import { MyClubs } from './club_lists';

let clubs: MyClubs;
afterEach(() => clubs.end());

/**
 * Builds a server page with consecutive ids: answer(21, 5, false) holds clubs 21 to 25 and says
 * that none follow.
 */
const answer = (first: number, count: number, hasMore: boolean) => {
  const list = Array.from({ length: count }, (_, at) => ({ gid: first + at }));
  return new ApiResponse(0, '', { list, has_more: hasMore ? 1 : 0 });
};

// Three own clubs fit on one page, so 15 recommended ones follow. With 20 and then 5 the own list
// takes two pages, and no recommended ones are loaded.
test.each<[string, own: ApiResponse[], mine: number, recommended: number]>([
  ['has none', [answer(1, 0, false)], 0, 15],
  ['has a few', [answer(1, 3, false)], 3, 15],
  ['has more than a page of them', [answer(1, 20, true), answer(21, 5, false)], 25, 0],
])('who %s', async (_, own, mine, recommended) => {
  const ask = vi.spyOn(blindBarAction, 'getMyBlindDateBar');
  // Queued answers are used up in order, one for each page asked for.
  for (const page of own) ask.mockResolvedValueOnce(page);
  vi.spyOn(blindBarAction, 'getRecommendList').mockResolvedValue(answer(100, 15, false));
  clubs = new MyClubs().begin();
  // Asks for more until the list reports its end, so the test needn't know how many requests each
  // case takes or when the first one, started by begin, comes back.
  await vi.waitFor(async () => {
    await clubs.more();
    expect(clubs.noMore).toBe(true);
  });
  expect([clubs.mine.length, clubs.recommended.length]).toEqual([mine, recommended]);
});

test('others are shown until the own ones can be told', async () => {
  // The very first request for own clubs fails, and recommended ones fill the list instead.
  const own = vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockResolvedValue(new ApiResponse(500, '忙'));
  vi.spyOn(blindBarAction, 'getRecommendList').mockResolvedValue(answer(100, 15, false));
  clubs = new MyClubs().begin();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  await vi.waitFor(() => expect(clubs.recommended).toHaveLength(15));
  // Own clubs fail again, but rows are known by now. The refresh therefore fails as a whole and
  // the 15 rows stay.
  await clubs.refresh();
  expect([clubs.mine.length, clubs.recommended.length]).toEqual([0, 15]);
  // Once the own clubs can be read, they take their place in front, and the recommended ones are
  // loaded again behind them.
  own.mockResolvedValue(answer(1, 3, false));
  await clubs.refresh();
  expect([clubs.mine.length, clubs.recommended.length]).toEqual([3, 15]);
});

test('the own clubs stay where a refresh fails', async () => {
  const own = vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockResolvedValue(answer(1, 12, false));
  vi.spyOn(blindBarAction, 'getRecommendList').mockResolvedValue(answer(100, 0, false));
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  clubs = new MyClubs().begin();
  await vi.waitFor(() => expect(clubs.mine).toHaveLength(12));
  // From here the failure meets a list that already has rows, so it is told in a toast and the 12
  // clubs aren't replaced by recommended ones.
  own.mockResolvedValue(new ApiResponse(500, '忙'));
  await clubs.refresh();
  expect(clubs.mine).toHaveLength(12);
  expect(toasts.showToastWidget).toHaveBeenCalledWith('忙');
});

test('whoever applies elsewhere finds it said in the club’s own row, wherever that is by now', async () => {
  vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockResolvedValue(answer(1, 0, false));
  const recommend = vi.spyOn(blindBarAction, 'getRecommendList').mockResolvedValue(answer(100, 10, false));
  clubs = new MyClubs().begin();
  await vi.waitFor(() => expect(clubs.recommended).toHaveLength(10));
  // The list moves from clubs 100–109 to 102–111, which shifts club 103 from index 3 to index 1.
  // An update by position would hit the wrong row.
  recommend.mockResolvedValue(answer(102, 10, false));
  await clubs.refresh();
  // The event carries a Group of its own, not the object in the list, so the row has to be found
  // by id and its fields copied.
  emiter.emit('apply_join_group', new Group({ gid: 103, joinFlag: JoinFlag.applicant, applyStatus: 1 }));
  expect(clubs.rows.filter(({ applyStatus }) => applyStatus === 1).map(({ gid }) => gid)).toEqual([103]);
});
