import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { JoinLiveUserKeepAliveConfig, UserAliveCheckConfig } from '#/model/alive_check';
import { RoomInfo } from '#/model/room';
import { JoinLiveHostKeepAliveChecker, JoinLiveUserKeepAliveChecker } from './keep_alive';

let told: string[];
const outcome = { onSucceed: () => void told.push('here'), onFailed: () => void told.push('gone') };
const isAsked = () => nav.stack.length > 1;
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
/** A phone that sleeps counts nothing. */
const sleep = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  told = [];
});
let checker: JoinLiveHostKeepAliveChecker | JoinLiveUserKeepAliveChecker;
afterEach(() => checker.end());

function leave(withMale = true) {
  const durations = { checkDurationWithMale: 60, checkDurationWithoutMale: 300, alertResponseDuration: 20 };
  const host = new JoinLiveHostKeepAliveChecker(new RoomInfo(), new UserAliveCheckConfig(durations), outcome);
  host.startCheck(withMale);
  checker = host;
  return host;
}

test.each([
  [true, 60],
  [false, 300],
])('whoever has left the app, with a man on the mic: %s, is asked after %d s', async (withMale, seconds) => {
  leave(withMale);
  await pass(seconds - 1);
  expect(isAsked()).toBe(false);
  await pass(1);
  expect(isAsked()).toBe(true);
  await pass(20);
  expect([isAsked(), told]).toEqual([false, ['gone']]);
});

test.each<[what: string, then: (host: JoinLiveHostKeepAliveChecker) => unknown, asked: boolean, outcome: string[]]>([
  ['says that he is here', () => nav.current?.close(true), false, ['here']],
  ['only comes back', (host) => host.cancelCheck(), true, ['gone']],
  ['comes back and leaves again', (host) => [host.cancelCheck(), host.startCheck(true)], true, ['gone']],
  ['has left the mic', (host) => host.stopCheck(), false, []],
])('whoever is asked and %s', async (_what, then, asked, expected) => {
  const host = leave();
  await pass(61);
  then(host);
  await pass(1);
  expect(isAsked()).toBe(asked);
  await pass(30);
  expect([isAsked(), told]).toEqual([false, expected]);
});

test.each([
  [50, false],
  [3600, true],
])('whose phone has slept for %d s is asked on his return: %s', (seconds, asked) => {
  const host = leave();
  sleep(seconds);
  host.cancelCheck();
  expect([isAsked(), told]).toEqual([asked, []]);
});

test.each<[now: string, start: number, end: number, checkLong: boolean, asked: string | undefined]>([
  ['19:00', 20, 23, true, '20:30'],
  ['21:00', 20, 23, true, '21:30'],
  ['21:00', 20, 23, false, '21:05'],
  ['23:30', 1, 23, false, '01:05'],
  ['23:30', 22, 1, true, undefined],
])('at %s, where people are asked from %d to %d', async (now, startHour, endHour, checkLong, asked) => {
  vi.setSystemTime(new Date(`2026-03-10T${now}:00`));
  const config = new JoinLiveUserKeepAliveConfig({
    startHour,
    endHour,
    checkDurationLong: 1800,
    checkDurationShort: 300,
  });
  const host = new JoinLiveUserKeepAliveChecker(new RoomInfo(), config, outcome);
  checker = host;
  host.startCheck(checkLong);
  let time: string | undefined;
  for (let minute = 0; minute < 24 * 60 && !time; minute++) {
    if (isAsked()) time = new Date().toTimeString().slice(0, 5);
    else await pass(60);
  }
  expect(time).toBe(asked);
});
