import { Dadavav } from '#/model/dadavav';

const DAY = 86_400_000;

/** In milliseconds. The phone's clock may be wrong. */
export const serverTime = () => Dadavav.instance.getServerTimestampInMilliseconds();

/** The number of the day since 1970. It changes at midnight UTC, whatever the phone's time zone. */
export const getDaysFromUnixEpoch = () => Math.floor(Date.now() / DAY);

/** The phone's date as it stands in stored keys and values: 2024年03月02日. */
export function dateText(time = Date.now()): string {
  const [year, month, day] = fields(time);
  return `${year}年${twoDigits(month)}月${twoDigits(day)}日`;
}

/** Whether a time that the server tells is one of today. */
export const isToday = (time: number) => dateText(time) === dateText(serverTime());

/** The phone's time in the form in which servers write theirs: 2024-03-02 18:30:00. */
export function dateTimeText(time = Date.now()): string {
  const [year, month, day, ...rest] = fields(time);
  return `${year}-${twoDigits(month)}-${twoDigits(day)} ${clock(...rest)}`;
}

/** Periods of 24 hours since a time as the server writes it, "2024-03-02 18:30:00". NaN for any other text. */
export function daysSince(text: string): number {
  const time = text.length > 10 ? text.replace(' ', 'T') : `${text}T00:00`; // a date alone would be one in UTC
  return Math.trunc((serverTime() - Date.parse(time)) / DAY);
}

/**
 * Whether so many milliseconds lie behind a time that was kept by the phone's clock. Behind one of the future they do, too:
 * the clock was wrong then, or is now, and what waits for it could wait for years.
 */
export const hasPassed = (ms: number, since: number) => Math.abs(Date.now() - since) > ms;

export const twoDigits = (part: number) => String(part).padStart(2, '0');
const clock = (...numbers: number[]) => numbers.map(twoDigits).join(':');

type Fields = [year: number, month: number, day: number, hour: number, minute: number, second: number];

function fields(time: number): Fields {
  const date = new Date(time);
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return [year, month, day, date.getHours(), date.getMinutes(), date.getSeconds()];
}

/** The time of day, 09:05 for instance, of a time in milliseconds. */
export function getTime(time: number): string {
  const [, , , hour, minute] = fields(time);
  return clock(hour, minute);
}

/** When a message came, in milliseconds: 09:05, 昨天, 5月7日, 2022/12/3. `showNowChinese` says 今天 for the time of day. */
export function getSendTime(time: number, showNowChinese = false): string {
  const [year, month, day] = fields(time);
  const { same, yesterday } = compared(time);
  if (same === SAME.nothing) return `${year}/${month}/${day}`;
  if (same >= SAME.day) return showNowChinese ? '今天' : getTime(time);
  return yesterday ? '昨天' : `${month}月${day}日`;
}

/** When something was written, in seconds: 7分钟前, 2小时前, 昨天 09:05, 2023年5月7日. */
export const getCommentTime = (seconds: number) => relative(seconds, '前', () => '1分钟');

/** The same in other words: 12秒以前, 7分钟以前. */
export const getCommentTimeShow = (seconds: number) =>
  relative(seconds, '以前', (passed) => `${Math.max(1, passed)}秒`);

function relative(seconds: number, ago: string, withinMinute: (passed: number) => string): string {
  if (!seconds) return '';
  const time = seconds * 1000;
  const [year, month, day] = fields(time);
  const { same, passed, yesterday } = compared(time);
  if (same >= SAME.minute) return withinMinute(passed) + ago;
  if (same === SAME.hour) return `${passed > 0 ? passed : 3}分钟${ago}`;
  if (same === SAME.day) return `${Math.max(1, passed)}小时${ago}`;
  return yesterday ? `昨天 ${getTime(time)}` : `${year}年${month}月${day}日`;
}

/** How many fields two times share, from the year on. */
const SAME = { nothing: 0, month: 2, day: 3, hour: 4, minute: 5 };

/**
 * How many fields a time shares with the present, as in `SAME`, and by how much the next one differs.
 * The fields count, not the time between: at 11:01, 10:59 is an hour ago.
 */
function compared(time: number) {
  const [then, now] = [fields(time), fields(serverTime())];
  const first = then.findIndex((field, i) => field !== now[i]);
  const same = first < 0 ? then.length : first;
  const passed = (now[same] ?? 0) - (then[same] ?? 0);
  return { same, passed, yesterday: same === SAME.month && passed === 1 };
}

const [MINUTE, HOUR] = [60_000, 3_600_000];

/** Ages below the first number, in milliseconds, are told in the unit that follows, with its word. */
const AGES = [
  [MINUTE, 1000, '秒前'],
  [HOUR, MINUTE, '分钟前'],
  [DAY, HOUR, '小时前'],
  [2 * DAY, 0, '昨天'],
  [30 * DAY, DAY, '天前'],
  [365 * DAY, 30 * DAY, '月前'],
  [Infinity, 360 * DAY, '年前'],
] as const;

export const RelativeDateFormat = {
  /** How long ago something was posted, in seconds since 1970: 7分钟前, 昨天, 2月前. Whole units count, not dates. */
  format(seconds = 0): string {
    const age = serverTime() - seconds * 1000;
    const [, unit, words] = AGES.find(([end]) => age < end) ?? AGES[6];
    return unit ? `${Math.max(1, Math.trunc(age / unit))}${words}` : words;
  },
};

const parts = (seconds: number) =>
  [Math.trunc(seconds / 3600), Math.trunc(seconds / 60) % 60, Math.trunc(seconds) % 60] as const;

/** 3725 seconds are 01:02:05. */
export const constructTime = (seconds: number) => clock(...parts(seconds));

/** Without hours while there are none: 02:05. */
export function newConstructTime(seconds: number): string {
  const [hours, ...rest] = parts(seconds);
  return hours ? clock(hours, ...rest) : clock(...rest);
}

/** How long a broadcast was: 1:02:05, or 02:05. */
export const getLiveTime = (seconds: number) => newConstructTime(seconds).replace(/^0(?=\d:\d\d:)/, '');

/** 1小时00分05秒, 03分07秒, 05秒 */
export function secondsToString(total: number): string {
  const [hours, minutes, seconds] = parts(total);
  if (!hours && !minutes) return `${twoDigits(seconds)}秒`;
  return `${hours ? `${hours}小时` : ''}${twoDigits(minutes)}分${twoDigits(seconds)}秒`;
}

/** What is left, a minute that has begun counted in full: 1小时5分. */
export function getDurationRemainTimeDesc(seconds: number): string {
  const minutes = Math.ceil(seconds / 60);
  return `${Math.trunc(minutes / 60)}小时${minutes % 60}分`;
}

const UNITS = [
  [86_400, '天'],
  [3600, '小时'],
  [60, '分钟'],
  [1, '秒钟'],
] as const;

/** The largest whole unit, 5小时 for instance; empty for less than a second. */
export function durationToBriefString(seconds: number): string {
  const [size, unit] = UNITS.find(([least]) => seconds >= least) ?? [];
  return size ? `${Math.trunc(seconds / size)}${unit}` : '';
}

/** The age by a birthday like 1997-3-2. Throws for any other text. */
export function birthToAge(birth: string): number {
  const [year, month, day] = (/^(\d+)-(\d+)-(\d+)$/.exec(birth) ?? []).slice(1).map(Number);
  if (year === undefined || month === undefined || day === undefined)
    throw new RangeError(`Not a birthday: "${birth}"`);
  const [thisYear, thisMonth, today] = fields(Date.now());
  if (year >= thisYear) return year === thisYear ? 0 : -1;
  const hadBirthday = thisMonth > month || (thisMonth === month && today >= day);
  return thisYear - year - (hadBirthday ? 0 : 1);
}
