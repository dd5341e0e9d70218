import { expect, test } from 'vitest';
import {
  always,
  at,
  every,
  extend,
  flat,
  given,
  ifAny,
  initially,
  int,
  type Json,
  jsonText,
  listOf,
  map,
  mapOf,
  member,
  nested,
  num,
  oneOf,
  onOff,
  record,
  seconds,
  secret,
  text,
} from './record';

enum Colour {
  none,
  red,
  blue,
}

class Tag extends record({ name: text('') }) {}
class Gift extends record({
  id: int(0),
  giftName: at('GiftName', text('')),
  price: num(),
  colour: member(Colour),
  size: oneOf(['small', 'large'], 'small'),
  firstTag: nested(() => Tag),
  tags: listOf(() => Tag),
  extra: map<Json>({}),
  userToken: secret(text()),
  level: initially(3, int(1)),
}) {
  get free() {
    return !this.price;
  }
}
class Bundle extends extend(Gift, { size: text('any'), count: int(0), id: int(0) }, ['id', 'price', 'extra'], 'id') {}

test('An empty map gives the defaults of the table, and nothing but them is written', () => {
  expect(Object.entries(Gift.fromJson({}).toJson())).toEqual([
    ['id', 0],
    ['GiftName', ''],
    ['price', null],
    ['colour', 0],
    ['size', 'small'],
    ['first_tag', null],
    ['tags', []],
    ['extra', {}],
    ['user_token', null],
    ['level', 1],
  ]);
});

test('What was read is written back in the order of the table, credentials excepted', () => {
  const json = {
    level: 7,
    id: 5,
    colour: 'blue',
    tags: [{ name: 'a', unknown: 1 }, null],
    first_tag: { name: 'b' },
    price: 1.5,
    extra: { any: [1] },
    user_token: 'abc',
  };
  const gift = Gift.fromJson(json);
  expect(gift.userToken).toBe('abc');
  expect(gift.firstTag).toBeInstanceOf(Tag);
  expect(gift.free).toBe(false);
  expect(JSON.stringify({ gift })).toBe(
    '{"gift":{"id":5,"GiftName":"","price":1.5,"colour":2,"size":"small","first_tag":{"name":"b"},' +
      '"tags":[{"name":"a"},null],"extra":{"any":[1]},"user_token":null,"level":7}}',
  );
});

test.each([
  [{ id: '5' }, 'expected an integer, found string at id'],
  [{ id: 1.5 }, 'expected an integer, found number at id'],
  [{ GiftName: 5 }, 'expected a text, found number at GiftName'],
  [{ tags: {} }, 'expected a list, found object at tags'],
  [{ tags: [{}, { name: [] }] }, 'expected a text, found list at tags[1].name'],
  [{ first_tag: 'x' }, 'expected a map, found string at first_tag'],
  [{ colour: 'Red' }, '`Red` is not one of the supported values: none, red, blue at colour'],
  [{ colour: 1.5 }, 'expected an integer, found number at colour'],
  [{ size: 'huge' }, '`huge` is not one of the supported values: small, large at size'],
  [null, 'expected a map, found null'],
])('%j fails: %s', (json, message) => {
  expect(() => Gift.fromJson(json)).toThrow(message);
});

test('Records made in code share no list or map, and take the values given', () => {
  const gift = new Gift({ id: 4 });
  gift.tags.push(new Tag());
  gift.extra.seen = true;
  expect(new Gift()).toMatchObject({ id: 0, level: 3, tags: [], extra: {} });
  expect(gift.id).toBe(4);
});

test('A derived record leaves out fields, replaces others in place and appends its own', () => {
  const bundle = Bundle.fromJson({ id: 1, price: 9, size: 'whatever' });
  expect(bundle).toBeInstanceOf(Gift);
  expect(bundle?.free).toBe(true);
  expect(Object.keys(bundle?.toJson() ?? {})).toEqual([
    'GiftName',
    'colour',
    'size',
    'first_tag',
    'tags',
    'user_token',
    'level',
    'count',
    'id',
  ]);
});

class Parcel extends record({
  gift: jsonText(nested(() => Tag)),
  labels: mapOf(nested(() => Tag)),
  sender: flat(nested(() => Tag)),
  note: ifAny(text()),
  time: given<number>(),
  opened: given(false),
}) {}

test('A record holds more than its JSON, and a field may be a text, a map or several keys of it', () => {
  const json = { name: '阿远', gift: '{"name":"茶"}', labels: { b: null, 1: {} }, time: 1, opened: true };
  const parcel = Parcel.fromJson(json, { time: 9 });
  expect(parcel).toMatchObject({ sender: { name: '阿远' }, gift: { name: '茶' }, time: 9, opened: false });
  expect(parcel.toJson()).toEqual({ gift: json.gift, labels: { 1: { name: '' }, b: null }, name: '阿远' });
  expect(Parcel.fromJson({ gift: '' }).toJson()).toEqual({ gift: '', labels: {}, name: '' });
});

test.each([
  [{ gift: '{' }, /JSON.* at gift$/],
  [{ gift: '{"name":1}' }, 'expected a text, found number at gift.name'],
  [{ labels: { a: { name: 1 } } }, 'expected a text, found number at labels.a.name'],
  [{ name: 1 }, 'expected a text, found number at name'],
])('The parcel %j fails: %s', (json, message) => {
  expect(() => Parcel.fromJson(json)).toThrow(message);
});

class Timer extends record({
  isOn: onOff,
  end: seconds,
  owner: always(() => Tag),
  names: every(text('')),
}) {}

test('A timer counts in milliseconds, always has an owner, and only the number 1 turns it on', () => {
  expect(Timer.fromJson({}).toJson()).toEqual({ is_on: 0, end: 0, owner: { name: '' }, names: null });
  expect(new Timer().owner).not.toBe(new Timer().owner);
  const json = { is_on: 1, end: 5, owner: { name: '阿远' }, names: ['a'] };
  const timer = Timer.fromJson(json);
  expect(timer).toMatchObject({ isOn: true, end: 5000 });
  expect(timer.toJson()).toEqual(json);
  expect(['1', true, 2].map((is_on) => Timer.fromJson({ is_on }).isOn)).toEqual([false, false, false]);
  expect(() => Timer.fromJson({ names: ['a', null] })).toThrow('expected a value, found null at names[1]');
  expect(() => Timer.fromJson({ end: 1.5 })).toThrow('expected an integer, found number at end');
});

test.each([undefined, null, {}, { id: 0 }, { id: -5 }])('%j has no id, so it is no bundle', (json) => {
  expect(Bundle.fromJson(json)).toBeUndefined();
});
