import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserVoiceInfo } from '#/model/user_details';
import { areConditionsComplete, conditionsOf } from './conditions_text';

test.each([
  ['25-35周岁', '浙江·杭州', '25-35岁 | 浙江'],
  ['16-80周岁', '', '18-75岁'],
  ['25-25周岁', '不限', '25岁 | 不限'],
  ['周岁', '', '18-75岁'],
  ['25-35', '黑龙江·哈尔滨', '黑龙江'],
  ['', '', '快去填写征友条件吧'],
])('who looks for "%s" in "%s" reads %s', (friendAges, friendLocations, words) => {
  expect(conditionsOf(new UserInfo({ friendAges, friendLocations }))).toBe(words);
});

test('women tell more, and a refused voice has to be recorded anew', () => {
  const told = Object.fromEntries(
    [
      'Locations',
      'Hometown',
      'Ages',
      'Heights',
      'Weights',
      'Educations',
      'Salaries',
      'MarriageStatus',
      'MarriagePlan',
    ].map((name) => [`friend${name}`, '不限']),
  );
  const me = (gender: Gender, voiceAuditStatus = 1, more = {}) =>
    new UserInfo({ ...told, gender, voiceInfo: new UserVoiceInfo({ voiceAuditStatus }), ...more });
  const habits = { houseRequire: '都可以', smokeRequire: '都可以', liquorRequire: '都可以', carRequire: '都可以' };
  const people = [me(Gender.male), me(Gender.male, 2), me(Gender.female), me(Gender.female, 1, habits)];
  expect(people.map(areConditionsComplete)).toEqual([true, false, false, true]);
});
