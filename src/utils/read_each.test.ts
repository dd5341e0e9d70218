import { expect, test } from 'vitest';
import { int, record } from '#/base/record';
import { readEach } from './read_each';

class Person extends record({ uid: int(0) }, 'uid') {}

test.each([
  ['one that can’t be read', { uid: 'x' }],
  ['one without an id', {}],
  ['none at all', null],
])('a list with %s gives the others', (_, broken) => {
  expect(readEach([{ uid: 1 }, broken, { uid: 2 }], Person)).toEqual([new Person({ uid: 1 }), new Person({ uid: 2 })]);
});
