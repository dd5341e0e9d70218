import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import {
  birthToAge,
  constructTime,
  daysSince,
  durationToBriefString,
  getCommentTime,
  getCommentTimeShow,
  getDurationRemainTimeDesc,
  getLiveTime,
  getSendTime,
  isToday,
  newConstructTime,
  RelativeDateFormat,
  secondsToString,
} from './time_util';

const at = (text: string) => new Date(text).getTime();

beforeEach(() => {
  vi.useFakeTimers({ now: at('2024-05-02T11:01:20') });
});
afterEach(() => {
  vi.useRealTimers();
});

test.each([
  ['2024-05-02T11:01:08', '1分钟前', '12秒以前', '11:01'],
  ['2024-05-02T11:01:20', '1分钟前', '1秒以前', '11:01'],
  ['2024-05-02T11:00:59', '1分钟前', '1分钟以前', '11:00'],
  ['2024-05-02T11:05:00', '3分钟前', '3分钟以前', '11:05'], // its clock is ahead of ours
  ['2024-05-02T10:59:59', '1小时前', '1小时以前', '10:59'],
  ['2024-05-02T08:30:00', '3小时前', '3小时以前', '08:30'],
  ['2024-05-01T23:05:00', '昨天 23:05', '昨天 23:05', '昨天'],
  ['2024-04-30T09:00:00', '2024年4月30日', '2024年4月30日', '4月30日'],
  ['2024-04-01T11:01:20', '2024年4月1日', '2024年4月1日', '4月1日'],
  ['2022-12-03T11:01:20', '2022年12月3日', '2022年12月3日', '2022/12/3'],
])('%s was %s, or %s, and for a message %s', (time, ago, before, sent) => {
  expect([getCommentTime(at(time) / 1000), getCommentTimeShow(at(time) / 1000)]).toEqual([ago, before]);
  expect(getSendTime(at(time))).toBe(sent);
});

test('says nothing of no time, and "today" where asked', () => {
  expect([getCommentTime(0), getCommentTimeShow(0)]).toEqual(['', '']);
  expect(getSendTime(at('2024-05-02T00:00:00'), true)).toBe('今天');
});

test('a phone whose clock is wrong tells the same', () => {
  vi.setSystemTime(at('2025-08-09T02:00:00'));
  Dadavav.instance.setServerTimestamp(at('2024-05-02T11:01:20') / 1000);
  const time = at('2024-05-02T08:30:00');
  expect([getCommentTime(time / 1000), getSendTime(time)]).toEqual(['3小时前', '08:30']);
  expect([RelativeDateFormat.format(time / 1000), daysSince('2024-04-30 09:00:00'), isToday(time)]).toEqual([
    '2小时前',
    2,
    true,
  ]);
  Dadavav.instance.setServerTimestamp(Date.now() / 1000);
});

test('yesterday is a day of the same month', () => {
  vi.setSystemTime(at('2024-05-01T08:00:00'));
  const lastOfApril = at('2024-04-30T23:00:00');
  expect([getCommentTime(lastOfApril / 1000), getSendTime(lastOfApril)]).toEqual(['2024年4月30日', '4月30日']);
});

test.each([
  [0, '00:00:00', '00:00', '00:00', '00秒', '0小时0分', ''],
  [5, '00:00:05', '00:05', '00:05', '05秒', '0小时1分', '5秒钟'],
  [65, '00:01:05', '01:05', '01:05', '01分05秒', '0小时2分', '1分钟'],
  [3599, '00:59:59', '59:59', '59:59', '59分59秒', '1小时0分', '59分钟'],
  [3600, '01:00:00', '01:00:00', '1:00:00', '1小时00分00秒', '1小时0分', '1小时'],
  [3605, '01:00:05', '01:00:05', '1:00:05', '1小时00分05秒', '1小时1分', '1小时'],
  [360_000, '100:00:00', '100:00:00', '100:00:00', '100小时00分00秒', '100小时0分', '4天'],
])('%i seconds', (seconds, ...expected) => {
  const texts = [
    constructTime,
    newConstructTime,
    getLiveTime,
    secondsToString,
    getDurationRemainTimeDesc,
    durationToBriefString,
  ];
  expect(texts.map((text) => text(seconds))).toEqual(expected);
});

test.each([
  ['1996-05-02', 28],
  ['1996-5-3', 27],
  ['1996-12-01', 27],
  ['2024-01-01', 0],
  ['2025-01-01', -1],
])('somebody born on %s is %i', (birth, age) => {
  expect(birthToAge(birth)).toBe(age);
});

test('a birthday that is none gives no age', () => {
  expect(() => birthToAge('1996年5月')).toThrow(RangeError);
});

test.each([
  [-5000, '1秒前'], // its clock is ahead of ours
  [999, '1秒前'],
  [59_999, '59秒前'],
  [60_000, '1分钟前'],
  [3_599_999, '59分钟前'],
  [3_600_000, '1小时前'],
  [86_400_000, '昨天'],
  [172_800_000, '2天前'],
  [30 * 86_400_000, '1月前'],
  [364 * 86_400_000, '12月前'],
  [365 * 86_400_000, '1年前'],
  [720 * 86_400_000, '2年前'],
])('what was posted %i ms ago: %s', (age, words) => {
  expect(RelativeDateFormat.format((Date.now() - age) / 1000)).toBe(words);
});
