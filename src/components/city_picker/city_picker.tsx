import { Controller, useEvent, useModel } from '#/base/controller';
import { scaled } from '#/base/screen';
import { colors } from '#/base/theme';
import { Picker } from '#/base/views/picker';
import { PickerAdapter } from '#/base/views/picker_adapters';
import { provincesData } from '#/utils/provinces';
import { type Point, provinceCodeOf, provinceOf } from './city_tree';

declare module '#/base/events' {
  interface AppEvents {
    /** The button of a sheet was tapped that city wheels stand in: they tell what is chosen. */
    click_sure: undefined;
  }
}

/** The number of wheels. */
export enum ShowType {
  province = 1,
  provinceCity,
  provinceCityArea,
}

/** What was chosen, as far as there were wheels for it. */
export class Result {
  provinceName?: string;
  provinceId?: string;
  cityName?: string;
  cityId?: string;
  areaName?: string;
  areaId?: string;

  toString() {
    return JSON.stringify(this);
  }
}

interface CityOptions {
  showType: ShowType;
  height?: number;
  /** Where the wheels begin: the code of a province, or of a place in it. The first that leads to one counts. */
  provinceCode?: string;
  locationCode?: string;
  cityName?: string;
  /** Names by codes. One that is no province, as 100000, has a single city "不限". */
  provincesData?: Readonly<Record<string, string>>;
}

interface CityWheelsOptions extends CityOptions {
  chooseCallBack?: (result: Result) => void;
  /** Half a second after the wheel of provinces was last turned. */
  changeCallBack?: (result: Result) => void;
}

export const CityPickers = {
  /** Asks for a place in a sheet. Nothing if it is closed without an answer. */
  async showCityPicker({ title, ...options }: CityOptions & { title: string }): Promise<Result | undefined> {
    let result: Result | undefined;
    const adapter = new CityAdapter(options);
    const picker = new Picker({
      ...wheels(options),
      adapter,
      title,
      titleStyle: scaled({ fontSize: 18, fontWeight: '600' }),
      cancelTextStyle: scaled({ fontSize: 16, color: colors.faint }),
      confirmTextStyle: scaled({ fontSize: 16, color: colors.danger }),
      popOnConfirm: true,
      onConfirm: () => {
        result = adapter.result;
      },
    });
    await picker.showModal();
    return result;
  },

  /** The wheels alone, for a sheet with a button of its own: it emits "click_sure". */
  showCityPickerWrap: (options: CityWheelsOptions) => <CityWheels {...options} />,
};

const wheels = ({ height = 240 }: CityOptions) => ({
  height,
  itemExtent: 40,
  columnPadding: 6,
  resetFollowingColumns: true,
});

function CityWheels(props: CityWheelsOptions) {
  const s = useModel(() => new CityWheelsState(props));
  s.options = props;
  useEvent('click_sure', () => s.picker.doCallBackConfirm());
  return s.picker.makePicker();
}

/** @internal for the test */
export class CityWheelsState extends Controller {
  readonly picker: Picker;
  #callOff = () => {};

  constructor(public options: CityWheelsOptions) {
    super();
    const adapter = new CityAdapter(options);
    const tell = () => this.options.changeCallBack?.(adapter.result);
    this.picker = new Picker({
      ...wheels(options),
      adapter,
      hideHeader: true,
      onConfirm: () => this.options.chooseCallBack?.(adapter.result),
      onSelect: (_, column) => {
        if (column > 0) return;
        this.#callOff();
        this.#callOff = this.after(500, tell);
      },
    });
  }
}

export class CityAdapter extends PickerAdapter {
  readonly maxLevel: ShowType;
  readonly #provinces: (readonly [code: string, name: string])[];
  readonly #start: number[];

  constructor(options: CityOptions) {
    super();
    this.maxLevel = options.showType;
    this.#provinces = Object.entries(options.provincesData ?? provincesData);
    const code = provinceCodeOf(options.provinceCode) ?? provinceCodeOf(options.locationCode);
    const province = Math.max(
      0,
      this.#provinces.findIndex(([own]) => own === code),
    );
    const city = this.#province(province)?.child.findIndex(({ name }) => name.startsWith(options.cityName ?? '')) ?? 0;
    this.#start = [province, Math.max(0, city), 0].slice(0, this.maxLevel);
  }

  override initSelects() {
    return this.#start;
  }

  rows(column: number) {
    if (column === 0) return this.#provinces.map(([, name]) => name);
    return (
      this.#path(column)
        .at(column - 1)
        ?.child.map(({ name }) => name) ?? []
    );
  }

  override getSelectedValues() {
    return this.#path(this.maxLevel).map(({ name }) => name);
  }

  get result(): Result {
    const [province, city, area] = this.#path(this.maxLevel);
    return Object.assign(new Result(), {
      provinceName: province?.name,
      provinceId: province && String(province.code),
      cityName: city?.name,
      cityId: city && String(city.code),
      areaName: area?.name,
      areaId: area && String(area.code),
    });
  }

  #province(row: number): Point | undefined {
    const entry = this.#provinces[row];
    return entry && provinceOf(...entry);
  }

  /** The places that the first wheels show in their middle. */
  #path(length: number): Point[] {
    const path: Point[] = [];
    for (const row of this.selected.slice(0, length)) {
      const place = path.length ? path.at(-1)?.child[row] : this.#province(row);
      if (!place) break;
      path.push(place);
    }
    return path;
  }
}
