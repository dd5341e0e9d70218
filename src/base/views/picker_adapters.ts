import type { Picker } from '#/base/views/picker';

/** Supplies the wheels of a `Picker`. */
export abstract class PickerAdapter {
  picker?: Picker;

  /** The number of wheels. */
  abstract get maxLevel(): number;
  /** What a wheel shows, with the rows that are selected now. */
  abstract rows(column: number): string[];

  /** The selection to begin with. */
  initSelects(): number[] {
    return Array.from({ length: this.maxLevel }, () => 0);
  }

  /** Selects the rows of the adapter's own value, if it has one. */
  doShow() {}
  doSelect(_column: number, _index: number) {}

  getSelectedValues(): string[] {
    return [];
  }

  /** A wheel's share of the width. */
  getColumnFlex(_column: number): number {
    return 1;
  }

  /** Shows the adapter's data as they are now. */
  notifyDataChanged() {
    this.doShow();
    this.picker?.selection.change(() => {});
  }

  /** "[18岁, 25岁]" */
  toString(): string {
    return `[${this.getSelectedValues().join(', ')}]`;
  }

  protected get selected(): number[] {
    return this.picker?.selectedIndexes ?? [];
  }
}

export class StringPickerColumn {
  constructor(
    readonly values: readonly string[],
    readonly initialValue?: string,
  ) {}
}

/** Wheels that don't depend on each other. */
export class StringPickerAdapter extends PickerAdapter {
  constructor(readonly data: readonly StringPickerColumn[]) {
    super();
  }

  get maxLevel() {
    return this.data.length;
  }

  rows(column: number) {
    return [...(this.data[column]?.values ?? [])];
  }

  override initSelects() {
    return this.data.map(({ values, initialValue }) => Math.max(0, values.indexOf(initialValue ?? '')));
  }

  override getSelectedValues() {
    return this.selected.flatMap((row, column) => this.data[column]?.values[row] ?? []);
  }
}

interface PickerItem {
  value: string;
  children?: PickerItem[];
}

/** Each wheel shows what belongs to the row selected in the one before it. */
export class PickerDataAdapter extends PickerAdapter {
  readonly data: PickerItem[];

  /**
   * @param data texts, and records of lists under their names: `["自由职业", { "教育": ["教师", "校长"] }]`
   * @param initial selects the first text of each wheel that begins with this
   */
  constructor(
    data: readonly unknown[] | null | undefined,
    readonly initial: readonly string[] = [],
  ) {
    super();
    this.data = itemsOf(data ?? []);
  }

  get maxLevel() {
    return depthOf(this.data);
  }

  override initSelects() {
    let items = this.data;
    return Array.from({ length: this.maxLevel }, (_, column) => {
      const row = Math.max(
        0,
        items.findIndex(({ value }) => value.startsWith(this.initial[column] ?? '')),
      );
      items = items[row]?.children ?? [];
      return row;
    });
  }

  rows(column: number) {
    const parents = this.#path(column);
    const items = column === 0 ? this.data : parents.length === column ? parents.at(-1)?.children : undefined;
    return items?.map(({ value }) => value) ?? [];
  }

  override getSelectedValues() {
    return this.#path(this.maxLevel).map(({ value }) => value);
  }

  /** The selected items of the first wheels, as far as there are any. */
  #path(columns: number): PickerItem[] {
    const path: PickerItem[] = [];
    let items: PickerItem[] | undefined = this.data;
    for (const row of this.selected.slice(0, columns)) {
      const item: PickerItem | undefined = items?.[row];
      if (!item) break;
      path.push(item);
      items = item.children;
    }
    return path;
  }
}

function itemsOf(data: readonly unknown[]): PickerItem[] {
  return data.flatMap((entry): PickerItem | PickerItem[] => {
    if (Array.isArray(entry)) return [];
    if (typeof entry !== 'object' || !entry) return { value: String(entry) };
    return Object.entries(entry)
      .filter(([, children]) => Array.isArray(children) && children.length > 0)
      .map(([value, children]) => ({ value, children: itemsOf(children) }));
  });
}

const depthOf = (items: PickerItem[] = []): number =>
  items.length ? 1 + Math.max(...items.map(({ children }) => depthOf(children))) : 0;
