/*
 * Checks the texts of a profile and the choice of thumbnails by tables of input and expected
 * result. `he` makes a user from the fields a row names and leaves the others at the defaults of
 * `UserInfo`.
 */
import { expect, test } from 'vitest';
import { UserInfo } from '#/model/user';
import { briefOf, incomeOf, introductionOf, stripOf } from './profile_texts';

const he = (about: Partial<UserInfo>) => new UserInfo({ id: 7, ...about });

// An unknown age still yields a word, while other missing facts drop out along with their
// separator.
test.each<[string, Partial<UserInfo>]>([
  ['保密', {}],
  ['27岁 | 浙江 杭州 | 163cm | 本科', { age: 27, location: '浙江·杭州', height: 163, education: '本科' }],
  ['保密 | 北京', { age: 0, location: '北京·北京' }],
])('%s', (brief, about) => expect(briefOf(he(about))).toBe(brief));

// Without an income the car isn't mentioned either, and 未买车 is left out.
test.each<[string, Partial<UserInfo>]>([
  ['', { carStatus: '已买车' }],
  ['6000-10000元', { monthlyIncome: '6000-10000元', carStatus: '未买车' }],
  ['6000-10000元、已买车已买房', { monthlyIncome: '6000-10000元', carStatus: '已买车', houseStatus: '已买房' }],
])('income "%s"', (income, about) => expect(incomeOf(he(about))).toBe(income));

test.each<[string, Partial<UserInfo>]>([
  ['爱爬山。找个伴', { selfIntroduce: '爱爬山', friendVoice: '找个伴' }],
  ['爱爬山！找个伴', { selfIntroduce: '爱爬山！', friendVoice: '找个伴' }],
  ['爱爬山。', { selfIntroduce: '爱爬山' }],
  ['找个伴', { friendVoice: '找个伴' }],
])('introduction "%s"', (text, about) => expect(introductionOf(he(about))).toBe(text));

// With 4 photos and the last one open, the start is the smaller of 3 - 1 and 4 - 3, so 1, and the
// strip ends at the last photo.
test.each([
  [1, 0, [0]],
  [3, 2, [0, 1, 2]],
  [4, 3, [1, 2, 3]],
  [5, 3, [2, 3, 4]],
  [5, 4, [2, 3, 4]],
  [6, 4, [3, 4, 5]],
  [7, 6, [4, 5, 6]],
])('of %i photos the one at %i stands among %j', (count, at, strip) => expect(stripOf(count, at)).toEqual(strip));
