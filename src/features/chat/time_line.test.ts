import { afterEach, expect, test, vi } from 'vitest';
import { getReadableTimestampText } from './time_line';

afterEach(() => void vi.useRealTimers());

test.each([
  ['2024-05-07T20:00', '2024-05-07T12:30', '上午12:30'],
  ['2024-05-07T20:00', '2024-05-07T13:05', '下午1:05'],
  ['2024-05-07T00:10', '2024-05-06T23:50', '昨天 下午11:50'],
  ['2024-05-07T20:00', '2024-05-06T14:00', '昨天 下午2:00'],
  ['2024-05-01T20:00', '2024-04-30T14:00', '4月30日 下午2:00'],
  ['2024-05-07T20:00', '2023-03-05T00:05', '3月5日 上午12:05'],
])('at %s, %s reads %s', (now, sent, text) => {
  vi.useFakeTimers({ now: new Date(now) });
  expect(getReadableTimestampText(Date.parse(sent))).toBe(text);
});
