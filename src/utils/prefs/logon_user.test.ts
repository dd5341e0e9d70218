import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { credentials } from '#/platform/storage/credentials';
import { PrefX } from '#/utils/pref_x';
import { clearLogonInfo, getLastLogonUser, setLastLogonUser } from './logon_user';

const KEY = 'key_last_logon_user';
const secrets = { session: 's-1', rcToken: 'rc-1', token: 't-1' };
let me: UserInfo;

beforeEach(() => {
  me = new UserInfo({ id: 7, nick: '远', ...secrets });
  Dadavav.instance.currentLogonUser = me;
});
afterEach(async () => {
  await clearLogonInfo();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the stored user comes back with the credentials, which are not in the text', async () => {
  expect(await setLastLogonUser(me)).toBe(true);
  expect(PrefX.getString(KEY)).toContain('"nick":"远"');
  expect(PrefX.getString(KEY)).not.toMatch(/s-1|rc-1|t-1/);
  expect(await getLastLogonUser()).toMatchObject({ id: 7, nick: '远', ...secrets });
});

test('a record with the credentials in it is read once and written without', async () => {
  PrefX.setString(KEY, JSON.stringify({ id: 7, session: 's-1', rc_token: 'rc-1', token: 't-1' }));
  expect(await getLastLogonUser()).toMatchObject({ id: 7, ...secrets });
  expect(await getLastLogonUser()).toMatchObject({ id: 7, ...secrets });
  expect(PrefX.getString(KEY)).not.toMatch(/s-1|rc-1|t-1/);
});

test('credentials of another user are no login', async () => {
  await setLastLogonUser(me);
  PrefX.setString(KEY, JSON.stringify(new UserInfo({ id: 8 })));
  expect(await getLastLogonUser()).toBeUndefined();
});

test.each(['{"id":7,"ni', 'null', '[]', '{"id":"7"}'])('a text that is no user (%s) is given up', async (stored) => {
  PrefX.setString(KEY, stored);
  expect(await getLastLogonUser()).toBeUndefined();
  expect(PrefX.get(KEY)).toBeUndefined();
});

test('an answer that comes after the logout does not bring the login back', async () => {
  await setLastLogonUser(me);
  void setLastLogonUser(me);
  const leaving = clearLogonInfo();
  expect(await setLastLogonUser(new UserInfo({ id: 7, ...secrets }))).toBe(false);
  await leaving;
  Dadavav.instance.currentLogonUser = undefined;
  expect(await setLastLogonUser(me)).toBe(false);
  expect(await getLastLogonUser()).toBeUndefined();
  expect(await credentials.read('last_logon_user')).toBeUndefined();

  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's-2' });
  expect(await setLastLogonUser(Dadavav.instance.currentLogonUser)).toBe(true);
});

test('a protected storage that fails costs the stored login only', async () => {
  vi.spyOn(credentials, 'write').mockRejectedValue(new Error('locked'));
  expect(await setLastLogonUser(me)).toBe(false);
  vi.spyOn(credentials, 'read').mockRejectedValue(new Error('locked'));
  expect(await getLastLogonUser()).toBeUndefined();
});
