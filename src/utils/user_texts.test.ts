import { expect, test } from 'vitest';
import { colors } from '#/base/theme';
import { Gender } from '#/model/gender';
import { WeeklyGiftRank } from '#/model/gift_rank';
import { UserInfo } from '#/model/user';
import { Vip, VipInfoModel } from '#/model/user_details';
import {
  basicFacts,
  getAge,
  getAgeWithoutUnit,
  getCharmHostTagLabel,
  getCity,
  getGuestWelcomeText,
  getKnownAge,
  getNameColor,
  getProvince,
  getProvinceAndTownsman,
  getProvinceWithUnit,
  heOrShe,
} from './user_texts';

test.each([
  ['浙江·杭州', '浙江', '浙江', '杭州'],
  ['黑龙江·哈尔滨', '黑龙江', '黑龙江', '哈尔滨'],
  ['内蒙古自治区·赤峰', '内蒙古', '内蒙古自治区', '赤峰'],
  ['上海·徐汇区', '上海', '上海', '上海'],
  ['广东', '广东', '广东', '广东'],
  ['粤', '火星', '粤', ''],
  ['', '火星', '火星', ''],
  [undefined, '火星', '火星', ''],
])('%s', (place, province, withUnit, city) => {
  expect([getProvince(place), getProvinceWithUnit(place), getCity(place)]).toEqual([province, withUnit, city]);
});

test('ages, and who keeps his to himself', () => {
  expect([25, 999, null, 0].map(getAge)).toEqual(['25岁', '保密', '保密', '保密']);
  expect([25, 999, undefined].map(getAgeWithoutUnit)).toEqual(['25', '保密', '保密']);
});

test('a birthday tells the age of who keeps it to himself', () => {
  const birth = `${new Date().getFullYear() - 30}-01-01`;
  const ages = [{ age: 25, birth }, { age: 999, birth }, { age: 999 }, { age: 999, birth: '秘密' }];
  expect(ages.map((about) => getKnownAge(new UserInfo(about)))).toEqual([25, 30, undefined, undefined]);
});

test('names a fellow townsman', () => {
  const location = '浙江·杭州';
  expect(getProvinceAndTownsman(new UserInfo({ location }))).toBe(' | 浙江');
  expect(getProvinceAndTownsman(new UserInfo({ location, isHome: 1 }))).toBe(' | 浙江 | 老乡');
});

test.each([
  [0, 0, Gender.female, ''],
  [1, 0, Gender.female, '潜力榜NO.1'],
  [3, 1, Gender.male, '新星榜NO.3'],
  [2, 7, Gender.male, '魅力榜NO.2'],
  [4, 0, Gender.female, '潜力红娘'],
  [10, undefined, Gender.male, '魅力月老'],
  [11, 0, Gender.female, ''],
])('place %i on list %s of a host of gender %i: %s', (receiveRank, receiveListType, gender, label) => {
  const rank = new WeeklyGiftRank({ receiveRank, receiveListType });
  expect(getCharmHostTagLabel(new UserInfo({ gender }), rank)).toBe(label);
});

test('the names of VIPs are coloured, while their subscription runs', () => {
  const color = (vip: number, svip: number) => {
    const vipInfo = new VipInfoModel({ vip: new Vip({ status: vip }), svip: new Vip({ status: svip }) });
    return getNameColor(new UserInfo({ vipInfo }));
  };
  expect([color(1, 0), color(0, 1), color(0, 0)]).toEqual([colors.accent, colors.accent, colors.ink]);
  expect(getNameColor(new UserInfo({}))).toBe(colors.ink);
});

test.each([
  [{ gender: Gender.female, age: 999 }, '这位女嘉宾小雨，想找一个有缘的异性，有兴趣的嘉宾可以找TA聊一下。'],
  [
    {
      gender: Gender.male,
      age: 30,
      location: '杭州',
      hometown: '宁波',
      friendAges: '26-35岁',
      friendLocations: '浙江',
    },
    '这位男嘉宾小雨，今年30岁，现在在杭州，老家是宁波的，想找一个26-35岁，在浙江的异性，有兴趣的嘉宾可以找TA聊一下。',
  ],
  [{ age: 999, friendLocations: '浙江' }, '这位女嘉宾小雨，想找一个在浙江的异性，有兴趣的嘉宾可以找TA聊一下。'],
])('introduces %o', (about, text) => {
  expect(getGuestWelcomeText(new UserInfo({ nick: '小雨', ...about }))).toBe(text);
});

test.each([
  [{ gender: Gender.male, age: 28, location: '上海·浦东', height: 175 }, '男 | 28岁 | 上海 | 175cm'],
  [{ gender: Gender.female, age: 999, height: 160 }, '女 | 160cm'],
  [{ age: 0, location: '内蒙古·包头' }, '内蒙古'],
  [{}, ''],
])('tells of %o what is known', (known, facts) => {
  expect(basicFacts(new UserInfo(known))).toBe(facts);
});

test.each([
  [Gender.female, '她', '她'],
  [Gender.male, '他', '他'],
  [Gender.unknown, '他', '她'],
  [undefined, '他', '她'],
])('somebody of gender %s is called %s, or %s where strangers are taken for women', (gender, usually, there) => {
  expect([heOrShe({ gender }), heOrShe({ gender }, '她')]).toEqual([usually, there]);
});
