/*
 * Drives the month adapter through a real picker, checking the rows on offer, the selected ones
 * and the date they stand for.
 */
import { expect, test } from 'vitest';
import { Picker } from '#/base/views/picker';
import { MonthAdapter } from './custom_date_picker';

test('offers the months within the bounds, and keeps the chosen one where the year has it', () => {
  // May 2021 lies past the upper bound, so the adapter starts at February 2021, a year that offers
  // just two months.
  const adapter = new MonthAdapter(new Date(2021, 4, 31), new Date(2019, 6, 1), new Date(2021, 1, 1));
  const picker = new Picker({ adapter });
  picker.makePicker();
  adapter.doShow();
  const shown = () => [0, 1].map((column) => adapter.rows(column)[picker.selectedIndexes[column] ?? -1]).join('');
  expect([shown(), adapter.rows(1)]).toEqual(['2021年2月', ['1月', '2月']]);
  picker.select(0, 1);
  picker.select(1, 9);
  expect([shown(), adapter.rows(1).length]).toEqual(['2020年10月', 12]);
  picker.select(0, 0);
  expect([shown(), adapter.rows(1)[0]]).toEqual(['2019年10月', '7月']);
  picker.select(0, 2);
  expect([shown(), adapter.value]).toEqual(['2021年2月', new Date(2021, 1, 1)]);
});
