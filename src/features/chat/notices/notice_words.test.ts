import { expect, test } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { IntimacyLevelModel } from '#/model/level';
import { UserInfo } from '#/model/user';
import { isForRole, upgradeWords } from './notice_words';

const { female, male, unknown } = Gender;
const login = (about: Partial<UserInfo>) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, ...about });
};

test.each([
  [50, [false, true, true]],
  [100, [false, true, true]],
  [150, [true, false, true]],
  [250, [true, true, true]],
  [0, [false, false, false]],
  [-1, [false, false, false]],
])('a notice about making friends with the code %i is for the roles 0, 1 and 2: %j', (code, roles) => {
  const shown = [0, 1, 2].map((role) => {
    login({ role });
    return isForRole(code);
  });
  expect(shown).toEqual(roles);
});

const all = '恋爱段位升级为【热恋】恭喜，到热恋了';
test.each([
  [female, 0, false, '他对你很有眼缘，赶快聊聊吧，12小时之内回复，就可以收到一个红包。'],
  [unknown, 0, false, ''],
  [female, 3, false, '恋爱段位升级为【热恋】'],
  [female, 3, true, all],
  [female, 4, false, all],
  [male, 1, false, all],
  [male, 5, false, ''],
])('gender %i reads of level %i (a reward: %s): %s', (gender, level, isCurrentDrawReward, words) => {
  login({ gender });
  const reached = { title: '热恋', messagePrefix: '恭喜，', message: '到热恋', messageSuffix: '了' };
  DorvZTConfigManager.instance.intimacyLevelList = Array.from({ length: 4 }, () => new IntimacyLevelModel(reached));
  expect(upgradeWords({ level, isCurrentDrawReward })).toBe(words);
});
