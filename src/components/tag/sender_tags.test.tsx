import { render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { ActivityResource } from '#/model/activity_resource';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { Lover, UserBase } from '#/model/user_base';
import { UserNobleInfo } from '#/model/user_details';
import { SenderTags } from './sender_tags';

const woman = new UserInfo({ id: 8, gender: Gender.female });
const matchmakers = [Gender.female, Gender.male].map((gender) => new UserInfo({ id: 9, gender, role: 1 }));
const [her, him] = matchmakers as [UserInfo, UserInfo];
const friends = {
  guardWho: new UserBase({ uid: 1, nick: '苏念' }),
  lover: new Lover({ uid: 2, nick: '陈默', level: 2 }),
};

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

/** Names of pictures, but for those of the level, and then the words. */
function seen(about: Partial<UserInfo>, wears: Json, me: UserInfo) {
  Dadavav.instance.currentLogonUser = me;
  const activityResource = ActivityResource.fromJson({ scene: 'live', resource_set: wears });
  const { container, unmount } = render(<SenderTags user={new UserInfo({ ...about, activityResource })} />);
  const names = [...container.querySelectorAll('img')].map(({ src }) => /(\w+)(@\dx)?\.png/.exec(src)?.[1] ?? '');
  const all = [...names.filter((name) => !name.startsWith('level_tag')), container.textContent].join(' ').trim();
  unmount();
  return all;
}

const tag = (about: object) => ({ tag: [{ type: 1, text: '周年庆', ...about }] });

test.each<[expected: string, about: Partial<UserInfo>, wears?: Json, me?: UserInfo]>([
  ['live_official_tag', { userFlag: 24, ...friends }],
  ['live_admin_tag', { userFlag: 8 }],
  ['0', {}],
  ['noble_tag_32 0', { nobleInfo: new UserNobleInfo({ noble: 32 }) }],
  ['0', { nobleInfo: new UserNobleInfo({ noble: 3 }) }],
  ['live_room_guard_who live_lover_flag 0苏念陈默', friends],
  ['live_room_guard_who 0周年庆苏念', friends, tag({ overwrite: 2 })],
  ['live_room_guard_who 0苏念', friends, tag({ overwrite: 2, visible: 4 })],
  ['0周年庆', {}, tag({ visible: 1 }), her],
  ['0', {}, tag({ visible: 1 }), him],
  ['0', {}, tag({ visible: 1 })],
  ['0周年庆', {}, tag({ visible: 3, gender: 2 }), him],
  ['0', {}, tag({ visible: 3, gender: 2 }), her],
  ['0', {}, tag({ text: '' })],
])('%s %#', (expected, about, wears = {}, me = woman) => {
  expect(seen(about, wears, me)).toBe(expected);
});
