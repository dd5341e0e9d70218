import { expect, test } from 'vitest';
import { Group } from './group';
import { TopicInfo } from './topic';
import { UserInfo } from './user';

test.each([
  ['turned round', '\u202e\u061c小雨', '小雨'],
  ['of other lines', '小雨\n\n系统消息：充值返现', '小雨 系统消息：充值返现'],
  ['of other lines on an iPhone', '小雨\u2028系统消息：充值返现', '小雨 系统消息：充值返现'],
  ['not to be seen', '\u200b\u2060\ufeff', ''],
  ['without end', '雨'.repeat(9000), '雨'.repeat(40)],
  ['a family', '👨‍👩‍👧', '👨‍👩‍👧'],
])('a name stands among the words of the app: %s', (_what, told, shown) => {
  const names = [UserInfo.fromJson({ nick: told }).nick, Group.fromJson({ gname: told }).gname];
  expect([...names, TopicInfo.fromJson({ name: told }).name]).toEqual([shown, shown, shown]);
});
