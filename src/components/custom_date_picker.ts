/*
 * Lets the user pick a month on two wheels within bounds. The adapter holds the one current date;
 * the wheels' rows and selected indexes are derived from it, and each selection replaces it with a
 * date moved back into the bounds. The sheet reads that date once it has closed.
 */
import { scaled } from '#/base/screen';
import { colors } from '#/base/theme';
import { Picker } from '#/base/views/picker';
import { PickerAdapter } from '#/base/views/picker_adapters';

interface DatePickerOptions {
  /** The month that is shown first, moved into the bounds. */
  currentTime: Date;
  minTime?: Date;
  maxTime?: Date;
  /** Called after the sheet has closed, with the month that it showed. A tap outside calls neither. */
  onConfirm?: (date: Date) => void;
  onCancel?: (date: Date) => void;
}

export const TesmarCustomDatePicker = {
  /** Asks for a month in a sheet. */
  async showDatePicker({ currentTime, minTime, maxTime, onConfirm, onCancel }: DatePickerOptions) {
    const adapter = new MonthAdapter(currentTime, minTime, maxTime);
    let afterClosing: typeof onConfirm;
    const picker = new Picker({
      adapter,
      confirmText: '完成',
      popOnConfirm: true,
      // The buttons only note which callback is due. It runs after showModal has settled, so it
      // can open something else without the sheet in the way; with neither button tapped, nothing
      // is noted and nothing runs.
      onConfirm: () => {
        afterClosing = onConfirm;
      },
      onCancel: () => {
        afterClosing = onCancel;
      },
      cancelTextStyle: scaled({ fontSize: 16, fontWeight: '500', color: colors.faint }),
      confirmTextStyle: scaled({ fontSize: 16, fontWeight: '500', color: colors.accent }),
    });
    await picker.showModal();
    afterClosing?.(adapter.value);
  },
};

/** A wheel of years, and one of the months that the year has within the bounds. */
export class MonthAdapter extends PickerAdapter {
  readonly maxLevel = 2;
  value: Date;

  constructor(
    value: Date,
    readonly min = new Date(1970, 0, 1),
    readonly max = new Date(2049, 11, 31),
  ) {
    super();
    this.value = this.#within(value);
  }

  rows(column: number) {
    const [first, last] =
      column === 0 ? [this.min.getFullYear(), this.max.getFullYear()] : [this.#firstMonth, this.#lastMonth];
    return Array.from({ length: last - first + 1 }, (_, row) => `${first + row}${column === 0 ? '年' : '月'}`);
  }

  override doShow() {
    const { value, picker } = this;
    // Indexes count from the first row on offer. With a lower bound in July 2019, October 2019 is
    // [0, 3], but October 2020 is [1, 9].
    const rows = [value.getFullYear() - this.min.getFullYear(), value.getMonth() + 1 - this.#firstMonth];
    if (picker) picker.selectedIndexes = rows;
  }

  override doSelect(column: number, row: number) {
    const year = column === 0 ? this.min.getFullYear() + row : this.value.getFullYear();
    const month = column === 0 ? this.value.getMonth() + 1 : this.#firstMonth + row;
    // Day 0 of the next month is the last day of this one. Going from 31 January to February 2021
    // gives the 28th; without the limit the date would roll over into March.
    const lastDay = new Date(year, month, 0).getDate();
    this.value = this.#within(new Date(year, month - 1, Math.min(this.value.getDate(), lastDay)));
    this.notifyDataChanged();
  }

  get #firstMonth() {
    return this.value.getFullYear() === this.min.getFullYear() ? this.min.getMonth() + 1 : 1;
  }

  get #lastMonth() {
    return this.value.getFullYear() === this.max.getFullYear() ? this.max.getMonth() + 1 : 12;
  }

  /**
   * Compares whole dates, not months, and gives back the bound's own Date object, so nobody may
   * change the result in place.
   */
  #within(date: Date) {
    return date < this.min ? this.min : date > this.max ? this.max : date;
  }
}
