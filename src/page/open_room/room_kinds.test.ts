import { expect, test } from 'vitest';
import { LiveDatingStatusModel } from '#/model/dating_hall';
import { kindsOffered, type OpenRoomType } from './room_kinds';

const told = (closed: object = {}) => LiveDatingStatusModel.fromJson(closed);

test.each<[form: OpenRoomType, status: LiveDatingStatusModel | undefined, also: object, offered: string]>([
  ['THREE', undefined, {}, '普通相亲 专属相亲'],
  ['THREE', told(), {}, '普通相亲 专属相亲 专属语音'],
  ['THREE', told({ live: 0 }), {}, '专属相亲 专属语音'],
  ['THREE', told(), { isHidden: true }, '普通相亲'],
  ['SEVEN', undefined, {}, '七人交友 七人游戏 天使场 心愿大厅'],
  ['SEVEN', told({ play: 0 }), { hasSongs: true }, '七人交友 七人游戏 七人语音 天使场 点歌厅'],
  ['SEVEN', told({ seven_friend: 0 }), { hasSongs: true }, '七人交友 七人语音 天使场 心愿大厅'],
])('%s with %j and %j offers %s', (form, status, also, offered) => {
  const kinds = kindsOffered(form, { status, hasSongs: false, isHidden: false, ...also });
  expect(kinds.map(({ name }) => name).join(' ')).toBe(offered);
});
