import { beforeEach, expect, test } from 'vitest';
import { here, nav, openApp, type Route, showDialog, showSheet, whileHere } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { Group } from '#/model/group';
import { fromPageManager } from '#/utils/from_page_manager';

const [a, b, c] = ['/about', '/terms', '/privacy'] as const;
const short: Record<string, string | undefined> = { [a]: 'a', [b]: 'b', [c]: 'c' };
const nameOf = ({ name = '-' }: Partial<Route> = {}) => short[name] ?? name;
const names = () => nav.stack.map(nameOf).join(' ');
const told: string[] = [];

beforeEach(() => {
  const page = { view: () => null };
  openApp({ '/': page, [a]: page, [b]: page, [c]: page, cancellation_code: { ...page, unnamed: true } }, '/');
  told.length = 0;
  return nav.observe((change, route, other) => told.push(`${change} ${nameOf(route)}, ${nameOf(other)}`));
});

test('who opened a route gets its result; the last page stays', async () => {
  const answer = nav.push(a);
  expect(names()).toBe('/ a');
  nav.pop('yes');
  expect(await answer).toBe('yes');
  nav.pop('more');
  expect(nav.current.close('more')).toBe(false);
  expect(names()).toBe('/');
  expect(told).toEqual(['push a, /', 'pop a, /']);
});

test('a route closes only itself, and only while it is on top', async () => {
  const sheet = showSheet<string>(null);
  const below = nav.current;
  const dialog = showDialog<string>(null);
  expect(below.close('early')).toBe(false);
  expect(nav.current.close('dialog')).toBe(true);
  expect(below.close('sheet')).toBe(true);
  expect(below.close('again')).toBe(false);
  expect(await Promise.all([sheet, dialog])).toEqual(['sheet', 'dialog']);
  expect(names()).toBe('/');
});

const start = () => {
  for (const name of [a, b, c]) void nav.push(name);
  told.length = 0;
};

test.each([
  ['popUntil', () => nav.popUntil(a), '/ a', ['pop c, b', 'pop b, a']],
  ['popUntil of several', () => nav.popUntil([a, b]), '/ a b', ['pop c, b']],
  ['popUntil of none', () => nav.popUntil('/index'), '/', ['pop c, b', 'pop b, a', 'pop a, /']],
  ['pushAbove', () => nav.pushAbove(a, c), '/ a c', ['push c, c', 'remove c, b', 'remove b, a']],
  ['pushAbove of none', () => nav.pushAbove('/index', b), 'b', undefined],
  ['reset', () => nav.reset(b), 'b', undefined],
  ['replace', () => nav.replace(nav.current, b), '/ a b b', ['replace b, c']],
  ['replace under the top', () => nav.replace(nav.stack[2] as Route, a), '/ a b c', []],
  ['remove under the top', () => nav.remove(nav.stack[1] as Route), '/ b c', ['remove a, /']],
  ['an unknown name', () => pushBare('toString'), '/ a b c', []],
  ['a page without a name', () => nav.push('cancellation_code', { reasonId: '1' }), '/ a b c -', ['push -, c']],
])('%s', (_, act, left, events) => {
  start();
  act();
  expect(names()).toBe(left);
  if (events) expect(told).toEqual(events);
});

test('nobody waits in vain: whatever leaves the stack answers', async () => {
  const answers = [nav.push(a), nav.push(b), nav.push(c)];
  void nav.replace(nav.current, a);
  nav.remove(nav.stack[2] as Route);
  nav.reset('/');
  expect(await Promise.all(answers)).toEqual([undefined, undefined, undefined]);
});

test.each([
  ['nothing has happened', () => {}, true],
  ['a dialog of his page has closed', () => nav.pop(), true],
  ['something lies over it', () => showDialog(null), false],
  ['another page has opened', () => nav.push(b), false],
  ['his page has closed', () => nav.popUntil('/'), false],
  ['another page has taken its place', () => nav.reset(a), false],
])('whether the user is where he was: %s', async (_, act, expected) => {
  void nav.push(a);
  void showDialog(null);
  const isHere = here();
  const answer = whileHere(Promise.resolve('late'));
  act();
  expect([isHere(), await answer]).toEqual([expected, expected ? 'late' : undefined]);
});

test('the history knows the page under the dialog, and nothing that has gone', () => {
  start();
  void nav.replace(nav.current, a);
  void showDialog(null);
  expect(fromPageManager.firstPageRouteName).toBe(a);
  expect(fromPageManager.findTopRouteByName(a)).toBe(nav.stack[3]);
  expect(fromPageManager.findTopRouteByName(c)).toBeUndefined();
});

/** Never runs: types refuse each of these. */
void (() => [
  // @ts-expect-error: there is no such page
  nav.push('/corer_screen'),
  // @ts-expect-error: which club?
  nav.push('/corner_screen'),
  // @ts-expect-error: the page knows it as `target_group`
  nav.replace(nav.current, '/corner_screen', { group: new Group({}) }),
  // @ts-expect-error: it reads nothing
  nav.reset('/about', { from_page: 'index' }),
]);
