import { DateTimePickerAdapter } from '#/base/views/date_picker_adapter';
import { PickerDataAdapter, StringPickerAdapter, StringPickerColumn } from '#/base/views/picker_adapters';
import { Dadavav } from '#/model/dadavav';
import { UNKNOWN_AGE } from '#/model/user_base';
import { provinces } from '#/utils/provinces';
import { getProvince } from '#/utils/user_texts';
import { type AgeRange, agesOf, OLDEST, YOUNGEST } from './ages';
import { chooseAnswer, chooseTwo } from './answer_sheet';
import { JOBS, range } from './options';
import { ANY, rangeText, rowsOf } from './ranges';

// Questions with more than one wheel. Each gives the answer in the server's form.

export const LIKELY_AGE = 30;

/** "1990-05-07". The years end at the age of 18, and begin at the certified age, or at 75 without one. */
export async function askBirthday(title: string, birth?: string): Promise<string | undefined> {
  const today = new Date(Dadavav.instance.getServerTimestampInMilliseconds());
  const { realAge = UNKNOWN_AGE } = Dadavav.instance.currentLogonUser ?? {};
  const oldest = realAge > 0 && realAge !== UNKNOWN_AGE ? realAge + 1 : OLDEST;
  const minValue = new Date(today.getFullYear() - oldest, 0, 1);
  const maxValue = yearsBefore(today, YOUNGEST);
  const value = between(minValue, dateOf(birth) ?? new Date(today.getFullYear() - LIKELY_AGE, 0, 1), maxValue);
  const adapter = new DateTimePickerAdapter({ minValue, maxValue, value });
  if (await chooseAnswer({ title, adapter })) return adapter.toString().slice(0, 10);
}

/** The same day so many years ago, with the 28th in place of the 29th of February. */
function yearsBefore(day: Date, years: number): Date {
  const [year, month] = [day.getFullYear() - years, day.getMonth()];
  const lastOfMonth = new Date(year, month + 1, 0).getDate();
  return new Date(year, month, Math.min(day.getDate(), lastOfMonth));
}

function dateOf(birth = ''): Date | undefined {
  const [year, month = 1, day = 1] = birth.split('-').map(Number);
  const date = year ? new Date(year, month - 1, day) : undefined;
  return date && !Number.isNaN(date.getTime()) ? date : undefined;
}

const between = (least: Date, value: Date, most: Date) => (value < least ? least : value > most ? most : value);

/** "广东省·深圳市" */
export const askPlace = async (title: string, place?: string) =>
  (await chooseAnswer({ title, adapter: placeWheels(place), isChained: true }))?.join('·');

/** The wheels alone: provinces, and the cities of each. */
export const placeWheels = (place = '') => new PickerDataAdapter(PLACES, place.split('·'));

const PLACES = Object.entries(provinces).map(([province, cities]) => ({ [province]: cities.split(' ') }));

export const ANYWHERE = '不限';

/** "广东省", or "不限". */
export async function askProvince(title: string, province: string): Promise<string | undefined> {
  return (await chooseAnswer({ title, adapter: provinceWheel(province) }))?.[0];
}

/** The wheel alone. Some provinces are known in short, 广东, and some with a city. */
export function provinceWheel(province: string) {
  const names = Object.keys(provinces);
  const known = names.find((name) => getProvince(name) === getProvince(province));
  return new StringPickerAdapter([new StringPickerColumn([ANYWHERE, ...names], known)]);
}

/** The job alone, without its industry. */
export const askJob = async (title: string, job: string) =>
  (await chooseAnswer({ title, adapter: jobWheels(job), isChained: true }))?.at(-1);

/** The wheels alone: industries, and the jobs of each. */
export function jobWheels(job: string) {
  const [industry = ''] = JOBS.flatMap(Object.entries).find(([, jobs]) => jobs.includes(job)) ?? [];
  return new PickerDataAdapter(JOBS, [industry, job]);
}

/** The ages of a partner: "26-35周岁". */
export async function askAges(title: string, before: AgeRange): Promise<string | undefined> {
  const rows = await chooseAnswer({ title, adapter: agesWheels(before) });
  return rows && agesIn(rows);
}

const AGES = range(YOUNGEST, OLDEST, '岁');

/** The wheels alone, and what their rows mean. */
export const agesWheels = ({ min, max }: AgeRange) =>
  new StringPickerAdapter([min, max].map((age) => new StringPickerColumn(AGES, `${age}岁`)));

export function agesIn(rows: readonly string[]): string {
  const { min, max } = agesOf(rows.join());
  return `${min}-${max}周岁`;
}

/** The height of a partner: "160-180cm", "170cm以上". */
export async function askHeights(title: string, before: string): Promise<string | undefined> {
  const rows = await chooseTwo(title, [ANY, ...range(140, 209, 'cm')], rowsOf(before, 'cm', ANY));
  return rows && rangeText(rows, 'cm');
}
