import { PickerAdapter } from '#/base/views/picker_adapters';

type Part = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second';
type Kind = Part | 'half' | 'halfHour';

/** The wheels of each `type`. Half days begin at one o'clock: "上午 12" is noon. */
const LAYOUTS: readonly Kind[][] = [
  ['month', 'day', 'year'],
  ['hour', 'minute'],
  ['hour', 'minute', 'second'],
  ['halfHour', 'minute', 'half'],
  ['month', 'day', 'year', 'hour', 'minute'],
  ['month', 'day', 'year', 'halfHour', 'minute', 'half'],
  ['month', 'day', 'year', 'hour', 'minute', 'second'],
  ['year', 'month', 'day'],
  ['year', 'month', 'day', 'hour', 'minute'],
  ['year', 'month', 'day', 'hour', 'minute', 'second'],
  ['year', 'month', 'day', 'half', 'halfHour', 'minute'],
  ['year', 'month'],
  ['day', 'month', 'year'],
];
const YEAR_MONTH_DAY = 7;

const two = (value: number) => String(value).padStart(2, '0');
const numbers = (count: number, text: (row: number) => string) => Array.from({ length: count }, (_, row) => text(row));

/** Wheels for a date within bounds. */
export class DateTimePickerAdapter extends PickerAdapter {
  readonly type: number;
  readonly minValue: Date;
  readonly maxValue: Date;
  value: Date;

  constructor({
    minValue,
    maxValue,
    value,
    type = YEAR_MONTH_DAY,
  }: { minValue: Date; maxValue: Date; value: Date; type?: number }) {
    super();
    this.type = type;
    this.minValue = minValue;
    this.maxValue = maxValue;
    this.value = value;
  }

  get #kinds(): readonly Kind[] {
    return LAYOUTS[this.type] ?? [];
  }

  get #firstYear() {
    return Math.max(1900, this.minValue.getFullYear());
  }

  get maxLevel() {
    return this.#kinds.length;
  }

  override getColumnFlex(column: number) {
    return this.#kinds[column] === 'year' ? 3 : 2;
  }

  rows(column: number): string[] {
    switch (this.#kinds[column]) {
      case 'year':
        return numbers(this.maxValue.getFullYear() - this.#firstYear + 1, (row) => `${this.#firstYear + row}年`);
      case 'month':
        return numbers(12, (row) => `${row + 1}月`);
      case 'day':
        return numbers(daysIn(this.value.getFullYear(), this.value.getMonth() + 1), (row) => `${row + 1}日`);
      case 'hour':
        return numbers(24, two);
      case 'minute':
      case 'second':
        return numbers(60, two);
      case 'half':
        return ['上午', '下午'];
      case 'halfHour':
        return numbers(12, (row) => two(row + 1));
      default:
        return [];
    }
  }

  override doShow() {
    const { value } = this;
    const hourFromOne = (value.getHours() || 24) - 1;
    const rows: Record<Kind, number> = {
      year: value.getFullYear() - this.#firstYear,
      month: value.getMonth(),
      day: value.getDate() - 1,
      hour: value.getHours(),
      minute: value.getMinutes(),
      second: value.getSeconds(),
      half: Math.floor(hourFromOne / 12),
      halfHour: hourFromOne % 12,
    };
    if (this.picker) this.picker.selectedIndexes = this.#kinds.map((kind) => rows[kind]);
  }

  /** A day that the month doesn't have becomes its last day; a date out of bounds becomes the nearer bound. */
  override doSelect(column: number, index: number) {
    const { value } = this;
    const hourFromOne = (value.getHours() || 24) - 1;
    const parts: Record<Part, number> = {
      year: value.getFullYear(),
      month: value.getMonth() + 1,
      day: value.getDate(),
      hour: value.getHours(),
      minute: value.getMinutes(),
      second: 0,
    };
    const kind = this.#kinds[column];
    if (kind === 'year') parts.year = this.#firstYear + index;
    else if (kind === 'month' || kind === 'day') parts[kind] = index + 1;
    else if (kind === 'half') parts.hour = (index * 12 + (hourFromOne % 12) + 1) % 24;
    else if (kind === 'halfHour') parts.hour = (Math.floor(hourFromOne / 12) * 12 + index + 1) % 24;
    else if (kind) parts[kind] = index;

    const { year, month, hour, minute, second } = parts;
    const day = Math.min(parts.day, daysIn(year, month));
    const chosen = new Date(year, month - 1, day, hour, minute, second);
    this.value = chosen < this.minValue ? this.minValue : chosen > this.maxValue ? this.maxValue : chosen;
    this.notifyDataChanged();
  }

  /** "2000-01-31 00:00:00.000" */
  override toString() {
    const { value } = this;
    const date = [value.getFullYear(), two(value.getMonth() + 1), two(value.getDate())].join('-');
    const time = [value.getHours(), value.getMinutes(), value.getSeconds()].map(two).join(':');
    return `${date} ${time}.${String(value.getMilliseconds()).padStart(3, '0')}`;
  }
}

const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate();
