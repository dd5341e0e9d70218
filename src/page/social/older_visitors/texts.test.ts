import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { basicInfoOf, totalText } from './texts';

const rich = { monthlyIncome: '6000-10000元', carStatus: '已买车', houseStatus: '已买房' };

test.each([
  [{ gender: Gender.female, age: 26, location: '北京·朝阳', height: 165, ...rich }, '26岁 | 北京 | 165cm'],
  [{ gender: Gender.male, age: 30, location: '上海市', height: 180, ...rich }, '30岁 | 上海 | 6千-1万 | 有车有房'],
  [{ gender: Gender.male, age: 999, location: '', monthlyIncome: '保密', houseStatus: '已买房' }, '有房'],
])('%j reads %s', (user, text) => {
  expect(basicInfoOf(new UserInfo(user))).toBe(text);
});

test('large totals are told in short, never rounded up', () => {
  expect([10_000, 10_001, 19_999, 250_000].map(totalText)).toEqual(['10000', '1.0w', '1.9w', '25.0w']);
});
