import { afterEach, expect, test } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { dumpUser } from './dump_user';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a profile is brought up to date, and what isn’t part of it stays', () => {
  const held = UserInfo.fromJson({ id: 7, nick: '旧', gender: 2, height: 170, session: 's', hide_info: {} });
  dumpUser(new UserInfo({ id: 7, nick: '新' }), held);
  expect(held).toMatchObject({ nick: '新', gender: Gender.unknown, birth: '', height: 0, localUserVer: 10004 });
  expect([held.session, held.hideInfo]).toEqual(['s', expect.anything()]);
  dumpUser(UserInfo.fromJson({ id: 7, noble_info: { noble: 1 }, hide_info: { hide_self: 1 } }), held);
  expect(held.isHidingNoble).toBe(true);
});

test('the logged-in user is not overwritten with half a record', () => {
  const [me, held] = [new UserInfo({ id: 7, session: 's' }), new UserInfo({ id: 7, nick: '旧' })];
  Dadavav.instance.currentLogonUser = me;
  dumpUser(me, held);
  expect(held.nick).toBe('旧');
  dumpUser(Object.assign(me, { rcToken: 't', nick: '新' }), held);
  expect(held.nick).toBe('新');
});
