/*
 * Checks which ready-made phrases a user is offered, in a private chat by the gender of both sides
 * and in a club by the user's role there, and when configured phrases take their place.
 */
import { afterEach, expect, test } from 'vitest';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserConfigModel } from '#/model/user_config';
import { greetingsFor, greetingsIn } from './greetings';

// Both singletons outlive a test, and a leftover config would replace the built-in phrases in the
// next one.
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  UserConfigManager.instance.reset();
});

const { male, female, unknown } = Gender;
const as = (user: Partial<UserInfo>) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, ...user });
};
/**
 * Goes through fromJson, so the nesting under `msgconfig` is tested as well.
 */
const proposed = (chat_msg: object) => {
  UserConfigManager.instance.userConfigModel = UserConfigModel.fromJson({ msgconfig: { chat_msg } });
};

// Phrases exist only between a man and a woman. Equal genders or an unknown one give an empty
// list, whose first entry is undefined.
test.each([
  ['a man to a woman', male, female, 17, '你好呀，觉得你挺可爱，想认识下。'],
  ['a woman to a man', female, male, 13, '哈喽，小哥哥，能聊会天吗(。・∀・)ノ？'],
  ['a man to a man', male, male, 0, undefined],
  ['somebody who has not told yet', unknown, female, 0, undefined],
])('%s', (_, mine, theirs, count, first) => {
  as({ gender: mine });
  const phrases = greetingsFor(new UserInfo({ id: 8, gender: theirs }));
  expect([phrases.length, phrases[0]]).toEqual([count, first]);
});

// The user is 7, so an owner of 8 makes a guest. Owning the club isn't enough for the host's
// phrases: without role 1 the owner gets none.
test.each([
  ['a guest', { gender: female }, 8, 'Hi~ o(*￣▽￣*)ブ大家好，我来啦~~'],
  ['its matchmaker', { gender: female, role: 1 }, 7, '大家好，我已经开播啦，进直播间聊会呗。'],
  ['its owner, who is none', { gender: female }, 7, undefined],
])('in a club, %s', (_, mine, owner, first) => {
  as(mine);
  expect(greetingsIn(Group.fromJson({ owner: { uid: owner } }))[0]).toBe(first);
});

test('configured phrases replace the built-in ones unless the list is empty', () => {
  as({ gender: male });
  const her = new UserInfo({ id: 8, gender: female });
  proposed({ private: { male: ['早'] } });
  // One configured phrase displaces all 17; they aren't merged.
  expect(greetingsFor(her)).toEqual(['早']);
  proposed({ private: { male: [] } });
  expect(greetingsFor(her)).toHaveLength(17);
});
