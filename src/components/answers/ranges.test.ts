import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { friendAgesOf, rangeText, rowsOf } from './ranges';

test.each<[rows: [string, string], unit: string, text: string, again: [string, string]]>([
  [['不限', '不限'], 'cm', '不限', ['不限', '不限']],
  [['170cm', '不限'], 'cm', '170cm以上', ['170cm', '不限']],
  [['不限', '160cm'], 'cm', '160cm以下', ['不限', '160cm']],
  [['180cm', '160cm'], 'cm', '160-180cm', ['160cm', '180cm']],
  [['100kg', '45kg'], 'kg', '45-100kg', ['45kg', '100kg']],
  [['170cm', '170cm'], 'cm', '170cm', ['不限', '不限']],
])('%o is kept as %s%s', (rows, unit, text, again) => {
  expect([rangeText(rows, unit), rowsOf(text, unit, '不限')]).toEqual([text, again]);
});

test.each<[user: Partial<UserInfo>, ages: [number, number]]>([
  [{ age: 999 }, [26, 35]],
  [{ age: 20, gender: Gender.female }, [18, 27]],
  [{ age: 23, gender: Gender.male }, [18, 26]],
  [{ age: 50, gender: Gender.male }, [38, 48]],
  [{ age: 50, friendAges: '30-30周岁' }, [30, 30]],
  [{ age: 50, friendAges: '不限' }, [18, 46]],
  [{ age: 50, friendAges: '-30周岁' }, [18, 46]],
])('%o looks for ages %o', (user, ages) => {
  expect(friendAgesOf(new UserInfo(user))).toEqual(ages);
});
