import { type ReactElement, type ReactNode, useState } from 'react';
import { type StyleProp, type TextStyle, View } from 'react-native';
import { type Route, showSheet, useRoute } from '#/base/navigation';
import { Obs, useObs } from '#/base/observable';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import type { PickerAdapter } from '#/base/views/picker_adapters';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Wheel, type WheelHandle } from '#/base/views/wheel';

interface PickerOptions {
  adapter: PickerAdapter;
  /** The selected row of each wheel; the adapter's own selection by default. */
  selectedIndexes?: number[];
  /** A wheel has come to rest on another row. */
  onSelect?: (picker: Picker, column: number, selectedIndexes: number[]) => void;
  onConfirm?: (picker: Picker, selectedIndexes: number[]) => void;
  /** "取消" was tapped. */
  onCancel?: () => void;
  /** A turn of one wheel puts those after it back to their first row. */
  resetFollowingColumns?: boolean;
  title?: string;
  confirmText?: string;
  height?: number;
  itemExtent?: number;
  textStyle?: StyleProp<TextStyle>;
  selectedTextStyle?: StyleProp<TextStyle>;
  cancelTextStyle?: StyleProp<TextStyle>;
  confirmTextStyle?: StyleProp<TextStyle>;
  columnPadding?: number;
  backgroundColor?: string;
  headerColor?: string;
  containerColor?: string;
  hideHeader?: boolean;
  /** "确定" also closes the sheet or page that the picker stands in. */
  popOnConfirm?: boolean;
  /** Marks the selected rows. */
  selectionOverlay?: ReactNode;
}

/** Wheels to choose from, in a sheet (`showModal`) or within another view (`makePicker`). */
export class Picker {
  readonly adapter: PickerAdapter;
  /** @internal */
  readonly selection: Obs<number[]>;
  /** @internal */
  readonly wheels: (WheelHandle | null)[] = [];

  constructor(readonly options: PickerOptions) {
    this.adapter = options.adapter;
    this.selection = new Obs(options.selectedIndexes ?? []);
  }

  get selectedIndexes(): number[] {
    return this.selection.value;
  }

  set selectedIndexes(rows: number[]) {
    this.selection.value = rows;
  }

  makePicker(): ReactElement {
    this.adapter.picker = this;
    if (!this.selectedIndexes.length) this.selectedIndexes = this.adapter.initSelects();
    return <PickerWidget picker={this} />;
  }

  /** Resolves when the sheet closes; what was chosen comes through `onConfirm`. */
  showModal(): Promise<unknown> {
    return showSheet(<Panel>{this.makePicker()}</Panel>);
  }

  getSelectedValues(): string[] {
    this.#settle();
    return this.adapter.getSelectedValues();
  }

  /** For screens with a button of their own: closes nothing. */
  doCallBackConfirm() {
    this.#settle();
    this.options.onConfirm?.(this, this.selectedIndexes);
  }

  doConfirm(route: Route) {
    this.doCallBackConfirm();
    if (this.options.popOnConfirm) route.close();
  }

  doCancel(route: Route) {
    this.options.onCancel?.();
    route.close();
  }

  /** @internal A wheel has come to rest. */
  select(column: number, row: number) {
    const { adapter, options } = this;
    this.#choose(column, row);
    adapter.doSelect(column, row);
    for (let next = column + 1; next < adapter.maxLevel; next++) {
      const last = Math.max(0, adapter.rows(next).length - 1);
      this.#choose(next, options.resetFollowingColumns ? 0 : Math.min(this.selectedIndexes[next] ?? 0, last));
    }
    options.onSelect?.(this, column, this.selectedIndexes);
  }

  #choose(column: number, row: number) {
    const rows = [...this.selectedIndexes];
    rows[column] = row;
    this.selectedIndexes = rows;
  }

  /** For a wheel that still turns, the row in its middle counts. */
  #settle() {
    for (const wheel of this.wheels) wheel?.settle();
  }
}

function PickerWidget({ picker }: { picker: Picker }) {
  const { adapter, options } = picker;
  const { height = 216, columnPadding = 20, containerColor = colors.white } = options;
  useState(() => adapter.doShow());
  const selected = useObs(picker.selection);
  return (
    <View>
      {!options.hideHeader && <Header picker={picker} />}
      <View style={s.wheels}>
        {Array.from({ length: adapter.maxLevel }, (_, column) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a column has no other name
            key={column}
            style={{ flex: adapter.getColumnFlex(column), padding: w(columnPadding), backgroundColor: containerColor }}
          >
            <Wheel
              ref={(wheel) => {
                picker.wheels[column] = wheel;
              }}
              rows={adapter.rows(column)}
              index={selected[column] ?? 0}
              onIndex={(row) => picker.select(column, row)}
              rowHeight={options.itemExtent}
              height={height - 2 * columnPadding}
              textStyle={options.textStyle}
              selectedTextStyle={options.selectedTextStyle}
              overlay={options.selectionOverlay}
              style={{ backgroundColor: options.backgroundColor }}
            />
          </View>
        ))}
      </View>
    </View>
  );
}

function Header({ picker }: { picker: Picker }) {
  const route = useRoute();
  const { title, headerColor = colors.white, confirmText = '确定' } = picker.options;
  const { cancelTextStyle, confirmTextStyle } = picker.options;
  return (
    <View style={[s.header, { backgroundColor: headerColor }]}>
      <Tap onPress={() => picker.doCancel(route)} style={s.button}>
        <Txt size={20} color={colors.accent} lines={1} style={cancelTextStyle}>
          取消
        </Txt>
      </Tap>
      <Txt size={20} color={colors.ink} lines={1} style={s.title}>
        {title}
      </Txt>
      <Tap onPress={() => picker.doConfirm(route)} style={s.button}>
        <Txt size={20} color={colors.accent} lines={1} style={confirmTextStyle}>
          {confirmText}
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  header: { flexDirection: 'row', alignItems: 'center', height: 48 },
  button: { height: 48, paddingHorizontal: 16, justifyContent: 'center' },
  title: { flex: 1, textAlign: 'center' },
  wheels: { flexDirection: 'row', justifyContent: 'space-between' },
});
