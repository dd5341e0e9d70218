import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';
import { collected, counter, dailyCount, flag, int, jsonTexts, marked, text, texts, unmarked } from './pref';

const NOON = new Date(2024, 2, 2, 12).getTime();
const login = (id?: number) => {
  Dadavav.instance.currentLogonUser = id === undefined ? undefined : new UserInfo({ id });
};

beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  login(42);
});
afterEach(() => login());

test.each([
  ['key_title', 'key_title'],
  ['key_title_{user}', 'key_title_42'],
  ['{user}key{date}', '42key2024年03月02日'],
  ['key__{user}_{of}_{day}', `key__42_77_${Math.floor(NOON / 86_400_000)}`],
  ['keyNotice{user}}', 'keyNotice42}'],
  ['key_{user|null}', 'key_42'],
])('%s is stored as %s', (key, stored) => {
  const [get, set] = text(key as '{of}');
  expect(set(77, '你好')).toBe(true);
  expect([get(77), PrefX.getString(stored)]).toEqual(['你好', '你好']);
});

test.each([undefined, 0])('without a user (%s) nothing is written, and reading gives false, 0 or nothing', (id) => {
  login(id);
  const answers = [
    flag('a_{user}', true),
    int('b_{user}', 5),
    text('c_{user}'),
    texts('d_{user}'),
    marked('e_{user}'),
    unmarked('f_{user}'),
    unmarked('g_{user}', { stored: false }),
  ].map(([get]) => get());
  expect(answers).toEqual([false, 0, '', [], false, false, false]);
  expect([text('c_{user}')[1]('x'), marked('e_{user}')[1](), text('h{of}')[1]('', 'x')]).toEqual([false, false, false]);
});

test('a key can say what to write where nobody is logged in', () => {
  login();
  marked('guide_{user|null}')[1]();
  marked('tip_{user|}_{of}', { stored: '1' })[1]('songs');
  expect([PrefX.get('guide_null'), PrefX.get('tip__songs')]).toEqual([true, '1']);
});

test.each([
  // stored, marked, unmarked, unmarked with false as the mark
  [undefined, false, true, true],
  [true, true, false, true],
  [false, false, true, false],
])('a mark of %s', (stored, ...answers) => {
  if (stored === undefined) PrefX.remove('mark');
  else PrefX.setBool('mark', stored);
  expect([marked('mark')[0](), unmarked('mark')[0](), unmarked('mark', { stored: false })[0]()]).toEqual(answers);
});

test('a daily count begins anew at midnight UTC', () => {
  const [get, set] = dailyCount('day_{user}', 'count_{user}');
  vi.setSystemTime('2024-03-02T23:30:00Z');
  expect([get(), set(3), get()]).toEqual([0, true, 3]);
  vi.setSystemTime('2024-03-02T23:59:59Z');
  expect(get()).toBe(3);
  vi.setSystemTime('2024-03-03T00:00:00Z');
  expect(get()).toBe(0);
});

test('each account has its own count', () => {
  const [get, countUp] = counter('counted_{user}');
  countUp();
  countUp();
  login(43);
  countUp();
  expect(get()).toBe(1);
  login(42);
  expect(get()).toBe(2);
});

test('a collected item stands once, in the order of adding', () => {
  const [get, add] = collected(texts('ids_{user}_{of}'));
  expect([add(1, 7), add(1, 5), add(1, 7), add(2, 7), add(1, undefined)]).toEqual([true, true, false, true, false]);
  expect([get(1), get(2), get(3)]).toEqual([['7', '5'], ['7'], []]);
});

test.each(['half a te', '{}', '["a",1]'])('stored JSON that is no list of texts (%s) is written anew', (stored) => {
  PrefX.setString('names', stored);
  const [get, add] = collected(jsonTexts('names'));
  expect(get()).toEqual([]);
  add('谁是幸运王');
  expect(PrefX.getString('names')).toBe('["谁是幸运王"]');
});
