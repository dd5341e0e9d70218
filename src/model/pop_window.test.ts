/*
 * Checks how often a window may be shown, and that the counts survive being stored as JSON. Each
 * call of show both answers and counts, so the order of the checks decides the results.
 */
import { expect, test } from 'vitest';
import { PopWindowCountListModel, PopWindowModel } from './pop_window';

const [MONDAY, TUESDAY] = ['2024年01月01', '2024年01月02'];

/**
 * All checks of a case share one list of counts. The window's own values are spread last, so an
 * endTime of 0 replaces the 100.
 */
const shows = (window: Partial<PopWindowModel>, checks: [day: string, now: number][]) => {
  const counts = PopWindowCountListModel.fromJson({});
  return checks.map(([day, now]) => counts.show(new PopWindowModel({ id: 1, endTime: 100, ...window }), day, now));
};

// Only a displayType other than 0 starts again on Tuesday. With a count of 0 the first show still
// passes, because nothing has been counted yet.
test.each<[string, Partial<PopWindowModel>, boolean[]]>([
  ['twice a day', { count: 2, displayType: 1 }, [true, true, false, true, true, false]],
  ['three times', { count: 3 }, [true, true, true, false, false, false]],
  ['no time at all, which is once', { count: 0 }, [true, false, false, false, false, false]],
  ['once, without an end', { count: 1, endTime: 0 }, [true, false, false, false, false, false]],
])('A window that may be shown %s', (_limit, window, shown) => {
  const checks = [MONDAY, MONDAY, MONDAY, TUESDAY, TUESDAY, TUESDAY].map((day): [string, number] => [day, 10]);
  expect(shows(window, checks)).toEqual(shown);
});

test('Counts outlive the app until their window has ended', () => {
  const counts = PopWindowCountListModel.fromJson({ pop_window_count_list: [null, { id: 9, end_time: 50 }] });
  counts.show(new PopWindowModel({ id: 1, count: 1, endTime: 100 }), MONDAY, 10);
  const stored = PopWindowCountListModel.fromJson(JSON.parse(JSON.stringify(counts)));
  expect(stored.popWindowCountList).toMatchObject([{ id: 9 }, { id: 1, count: 1, showDate: MONDAY, endTime: 100 }]);
  // At 60 the window with id 9, which ended at 50, is dropped. Id 1 lasts until 100 and has used
  // its one show, so a new day doesn't help.
  expect(stored.show(new PopWindowModel({ id: 1, count: 1, endTime: 100 }), TUESDAY, 60)).toBe(false);
  expect(stored.popWindowCountList).toHaveLength(1);
});
