import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { getMakeFriendTagStr } from './friend_tag';

const { female, male } = Gender;

test.each([
  [{ gender: male, houseStatus: '已买房', carStatus: '已买车' }, '有房'],
  [{ gender: male, carStatus: '已买车', monthlyIncome: '4000-6000元' }, '有车'],
  [{ gender: male, monthlyIncome: '4000-6000元', profession: '医生' }, '6千'],
  [{ gender: male, monthlyIncome: '很多', profession: '医生' }, ''],
  [{ gender: male, profession: '医生' }, '医生'],
  [{ gender: female, houseStatus: '已买房', profession: ' 教师 ' }, '教师'],
  [{ gender: female, profession: '好像忘记写职业了', education: '本科' }, '本科'],
  [{ gender: female }, ''],
])('%o is recommended as "%s"', (about, tag) => {
  expect(getMakeFriendTagStr(new UserInfo(about))).toBe(tag);
});
