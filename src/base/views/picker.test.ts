import { expect, test, vi } from 'vitest';
import { DateTimePickerAdapter } from '#/base/views/date_picker_adapter';
import { Picker } from '#/base/views/picker';
import {
  type PickerAdapter,
  PickerDataAdapter,
  StringPickerAdapter,
  StringPickerColumn,
} from '#/base/views/picker_adapters';

function open(adapter: PickerAdapter, options: Partial<Picker['options']> = {}) {
  const picker = new Picker({ adapter, ...options });
  picker.makePicker();
  adapter.doShow();
  return picker;
}
const day = (text: string) => new Date(`${text}T00:00:00`);
const dates = (value: string, minValue = '1950-01-01', maxValue = '2005-06-15') =>
  new DateTimePickerAdapter({ minValue: day(minValue), maxValue: day(maxValue), value: day(value) });

test('separate columns start at their own value or the first, and write their choice as a list', () => {
  const ages = ['18岁', '25岁', '30岁'];
  const adapter = new StringPickerAdapter([new StringPickerColumn(ages, '25岁'), new StringPickerColumn(ages, '99岁')]);
  const picker = open(adapter);
  expect(picker.selectedIndexes).toEqual([1, 0]);
  picker.select(1, 2);
  expect(`${adapter}`).toBe('[25岁, 30岁]');
});

test('nested columns show what belongs to the row before; empty groups are left out', () => {
  const onSelect = vi.fn();
  const jobs = [{ 教育: ['人民教师', '幼教', '校长'], 空: [] }, { 医疗: ['医生', '护士'] }, '自由职业'];
  const picker = open(new PickerDataAdapter(jobs), { onSelect });
  const { adapter } = picker;
  expect([adapter.maxLevel, adapter.rows(0), adapter.rows(1)]).toEqual([
    2,
    ['教育', '医疗', '自由职业'],
    ['人民教师', '幼教', '校长'],
  ]);
  picker.select(1, 2);
  picker.select(0, 1);
  expect([adapter.rows(1), picker.getSelectedValues()]).toEqual([
    ['医生', '护士'],
    ['医疗', '护士'],
  ]);
  expect(onSelect).toHaveBeenLastCalledWith(picker, 0, [1, 1]);
  picker.select(0, 2);
  expect([adapter.rows(1), picker.getSelectedValues()]).toEqual([[], ['自由职业']]);
  expect(open(new PickerDataAdapter(['男', '女', '不限'])).adapter.maxLevel).toBe(1);
});

test('nested columns begin where the texts that are known do', () => {
  const places = [{ 浙江省: ['杭州市', '宁波市'] }, { 广东省: ['广州市', '深圳市'] }];
  const begin = (...initial: string[]) => open(new PickerDataAdapter(places, initial)).getSelectedValues();
  expect([begin('广东', '深圳市'), begin('广东省'), begin('火星', '宁波市')]).toEqual([
    ['广东省', '深圳市'],
    ['广东省', '广州市'],
    ['浙江省', '宁波市'],
  ]);
});

test('later columns go back to their first row where that is wanted', () => {
  const columns = [1, 2, 3].map(() => new StringPickerColumn(['甲', '乙', '丙'], '丙'));
  const picker = open(new StringPickerAdapter(columns), { resetFollowingColumns: true });
  picker.select(0, 1);
  expect(picker.selectedIndexes).toEqual([1, 0, 0]);
});

test.each([
  ['2000-01-31', 1, 1, '2000-02-29'],
  ['2001-01-31', 1, 1, '2001-02-28'],
  ['1990-12-20', 0, 55, '2005-06-15'], // too late
  ['1996-03-01', 0, 0, '1950-03-01'],
])('a date stays possible: %s with column %i at row %i is %s', (from, column, row, to) => {
  const picker = open(dates(from));
  picker.select(column, row);
  expect(`${picker.adapter}`).toBe(`${to} 00:00:00.000`);
  const [year = 0, month = 0, date = 0] = to.split('-').map(Number);
  expect(picker.selectedIndexes).toEqual([year - 1950, month - 1, date - 1]);
  expect(picker.adapter.rows(2)).toHaveLength(new Date(year, month, 0).getDate());
});

test('date wheels begin with the year of the earliest date', () => {
  const years = open(dates('1990-01-01')).adapter.rows(0);
  expect([years[0], years.at(-1), years.length]).toEqual(['1950年', '2005年', 56]);
});

test('half days begin at one o’clock', () => {
  const [minValue, maxValue] = [day('2000-01-01'), day('2001-01-01')];
  const shown = (hour: number) =>
    open(new DateTimePickerAdapter({ minValue, maxValue, value: new Date(2000, 5, 1, hour), type: 3 })).selectedIndexes;
  expect([shown(1), shown(12), shown(13), shown(0)]).toEqual([
    [0, 0, 0],
    [11, 0, 0],
    [0, 0, 1],
    [11, 0, 1],
  ]);
  const picker = open(new DateTimePickerAdapter({ minValue, maxValue, value: new Date(2000, 5, 1, 12), type: 3 }));
  picker.select(2, 1);
  expect(`${picker.adapter}`).toBe('2000-06-01 00:00:00.000');
});
