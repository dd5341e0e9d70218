import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { BlindDateCornerModel } from './dating_card';
import { LiveDatingStatusModel } from './dating_hall';
import { Group } from './group';

const owner = { uid: 4, portrait: 'owner.png' };

test.each<[Json, string]>([
  [{ portrait: 'club.png', owner }, 'club.png'],
  [{ portrait: '', owner }, 'owner.png'],
  [{ owner: { ...owner, uid: 0 } }, ''],
  [{}, ''],
])('The club %j shows the picture "%s"', (json, picture) => {
  expect(Group.fromJson(json).showPortrait).toBe(picture);
});

test('A club always has a level, and only the number 1 lets everybody join', () => {
  expect(Group.fromJson({})).toMatchObject({ level: { level: 0, maxLevel: 0 }, hasRanks: true, autoJoin: false });
  expect(Group.fromJson({ level: { level: 3 }, gender: 2 })).toMatchObject({ level: { level: 3 }, hasRanks: false });
  const joins = [1, 2, '1', true].map((auto_join) => Group.fromJson({ auto_join }).autoJoin);
  expect(joins).toEqual([true, false, false, false]);
});

test.each([
  [{ blind_date_card: { pic_url: 'a,b' } }, ['a', 'b']],
  [{ blind_date_card: {} }, []],
  [{}, []],
])('The card %j has the photos %j', (json, photos) => {
  expect(BlindDateCornerModel.fromJson(json).photoList).toEqual(photos);
});

test('Nothing can be opened only when every kind of room is closed', () => {
  const closed = Object.fromEntries(Object.keys(new LiveDatingStatusModel().toJson()).map((key) => [key, 0]));
  expect(LiveDatingStatusModel.fromJson(closed).isAllClosed).toBe(true);
  expect(LiveDatingStatusModel.fromJson({ ...closed, private_voice: null }).isAllClosed).toBe(false);
});
