import { beforeEach, expect, test, vi } from 'vitest';
import { provincesData } from '#/utils/provinces';
import { CityWheelsState, type Result, ShowType } from './city_picker';
import { provinceOf } from './city_tree';

type Options = Partial<ConstructorParameters<typeof CityWheelsState>[0]>;

let chosen: Result | undefined;
function wheels(options: Options = {}) {
  const chooseCallBack = (result: Result) => {
    chosen = result;
  };
  const { picker } = new CityWheelsState({ showType: ShowType.provinceCityArea, chooseCallBack, ...options });
  picker.makePicker();
  return picker;
}
function choiceOf(options: Options) {
  wheels(options).doCallBackConfirm();
  return String(chosen);
}

beforeEach(() => {
  vi.useFakeTimers();
});

const WITH_ANYWHERE = { 100000: '不限', ...provincesData };
const BEIJING = '{"provinceName":"北京市","provinceId":"110000"';

test.each<[string, Options, string]>([
  ['at the first city', {}, `${BEIJING},"cityName":"东城区","cityId":"110101"}`],
  [
    'at "anywhere"',
    { provincesData: WITH_ANYWHERE },
    '{"provinceName":"不限","provinceId":"100000","cityName":"不限","cityId":"100101"}',
  ],
  ['at the province of a district', { provinceCode: '110105', showType: 1 }, `${BEIJING}}`],
  [
    'at a city by its name',
    { provinceCode: '330000', cityName: '宁波市', showType: 2 },
    '{"provinceName":"浙江省","provinceId":"330000","cityName":"宁波市","cityId":"330200"}',
  ],
  [
    'at the first code that leads to a province',
    { provinceCode: '100000', locationCode: '110000', provincesData: WITH_ANYWHERE, showType: 1 },
    `${BEIJING}}`,
  ],
  [
    'somewhere, whatever it is told',
    { provinceCode: 'x', locationCode: '999999', cityName: '无', showType: 1 },
    `${BEIJING}}`,
  ],
])('begins %s', (_, options, choice) => {
  expect(choiceOf(options)).toBe(choice);
});

test('a choice is taken at once, and told once the provinces are at rest', () => {
  const changeCallBack = vi.fn();
  const picker = wheels({ changeCallBack, showType: ShowType.provinceCity });
  picker.select(0, 10);
  picker.select(1, 1);
  picker.doCallBackConfirm();
  expect(chosen?.cityName).toBe('宁波市');

  vi.advanceTimersByTime(400);
  picker.select(0, 2);
  vi.advanceTimersByTime(499);
  expect(changeCallBack).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(changeCallBack.mock.calls.map(([result]) => result.cityName)).toEqual(['石家庄市']);
});

test('every province can be read, and each place has a code below that of its parent', () => {
  let count = 0;
  for (const [code, name] of Object.entries(provincesData)) {
    const province = provinceOf(code, name);
    for (const city of province.child)
      for (const place of [city, ...city.child]) {
        count++;
        expect(String(place.code)).toMatch(new RegExp(`^${code.slice(0, 2)}\\d{4}$`));
        expect(place.letter + place.name).toMatch(/^[a-z][^a-z\d\s]+$/);
      }
  }
  expect(count).toBeGreaterThan(3200);
});
