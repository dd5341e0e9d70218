/*
 * Tests the app state on a fresh `Dadavav` each time, so that login, clock offset and sources
 * don't carry over. What the class takes from outside is replaced by stubs: its `sources`, the
 * platform's channel methods and the connectivity functions. Only the event emitter is shared with
 * other code, so the listener has to be removed again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { provideMethods } from '#/platform/channel';
import { connectivity } from '#/platform/device/connectivity';
import { Dadavav } from './dadavav';

let app: Dadavav;
beforeEach(() => {
  app = new Dadavav();
});

/**
 * Both `session` and `rc_token` are filled, since a reload is skipped without either of them.
 */
const me = (json: object = {}) => UserInfo.fromJson({ id: 7, session: 's', rc_token: 'r', ...json });

// Told 1000 s at 50 s, the clock is 950 s ahead. At 52.5 s it therefore gives 1,002,500 ms, and
// whole seconds are cut to 1002.
test('The server’s clock goes on from where it was told', () => {
  vi.useFakeTimers({ now: 50_000 });
  expect([app.getServerTimestampInSeconds(), app.getServerTimestampInMilliseconds()]).toEqual([50, 50_000]);
  app.setServerTimestamp(1000);
  vi.advanceTimersByTime(2500);
  expect([app.getServerTimestampInSeconds(), app.getServerTimestampInMilliseconds()]).toEqual([1002, 1_002_500]);
});

// The flags are bits: 24 is 8 + 16, so it makes the user both administrator and official.
// Matchmaker depends on `role` being exactly 1, and the last row has no user at all.
test.each([
  [{ user_flag: 24 }, [true, true, false]],
  [{ user_flag: 8, role: 1 }, [true, false, true]],
  [{ user_flag: 16, role: 2 }, [false, true, false]],
  [undefined, [false, false, false]],
])('%j is administrator, official, matchmaker: %j', (json, roles) => {
  app.currentLogonUser = json && me(json);
  expect([app.isAdminUser(), app.isOfficialUser(), app.isMatchmaker()]).toEqual(roles);
});

/**
 * Fills all 17 entries of the profile table: 14 of 5 points and 3 of 10 make 100.
 */
const complete = {
  age: 30,
  gender: Gender.male,
  location: '杭州',
  default_portrait: 0,
  nick: '远',
  hometown: '杭州',
  height: 175,
  monthly_income: '1万',
  education: '本科',
  profession: '教师',
  friend_voice: '你好',
  weight: 65,
  marriage_status: '未婚',
  marriage_plan: '一年内',
  car_status: '有',
  house_status: '有',
  personality_tag: [{ name: '温柔', checked: 1 }],
};

// A portrait counts 10 only when `default_portrait` is really 0; in the first row it is missing
// and earns nothing. Portrait and voice count while under review too, hence 20. The profession in
// the last row is the placeholder text, which costs its 5 points.
test.each([
  [{ age: 0 }, 0],
  [{ age: 0, default_portrait: 0 }, 10],
  [{ age: 0, audit_profile: { audit_portrait: 'u', friend_voice: 'v' } }, 20],
  [complete, 100],
  [{ ...complete, profession: 'Ta好像忘记写职业了' }, 95],
])('A profile of %j is filled to %i %%', (json, score) => {
  expect(app.getDegreeOfCompletion(me(json))).toBe(score);
});

// The package beats the link, and the link beats the store. `cc` may begin with "tg" in either
// case and is kept as written, but `channelCode` needs capitals, so the last row falls through to
// the store.
test.each([
  ['PACKED', { cc: 'tg1' }, 'PACKED'],
  ['', { cc: 'tg123', channelCode: 'TG9' }, 'tg123'],
  ['', { cc: 'x', channelCode: 'TG123' }, 'TG123'],
  ['', { channelCode: 'tg123' }, 'STORE'],
])('Packed as "%s" and installed by %j, the channel is %s', async (packed, extra, channel) => {
  provideMethods('com.tesmar.morva/hume', () => ({ getChannel: () => packed }));
  provideMethods('vas_dolly', () => ({ getChannel: () => 'STORE' }));
  app.sources.installExtra = () => extra;
  await app.getAppVersionInfo();
  expect(app.channel).toBe(channel);
});

test('A channel that can’t be read costs nothing else', async () => {
  // Without a `getChannel` the request fails, and the fallback channel is used.
  provideMethods('com.tesmar.morva/hume', () => ({}));
  await app.getAppVersionInfo();
  await app.getDeviceInfo();
  expect(app).toMatchObject({ channel: 'TG000017151', appName: '同城暖柚', cv: 'HALVINOST1.0.0_Android' });
  expect(app.ua).toBe('GooglePixel 8');
  expect(app.osVersion).toBe('android_34');
});

test('Without a connection the last kind stays', async () => {
  let tell: Parameters<typeof connectivity.onChange>[0] = () => {};
  vi.spyOn(connectivity, 'current').mockResolvedValue('mobile');
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    tell = listener;
    return () => {};
  });
  // Has to be awaited: the listener is registered after the first answer, and until then `tell`
  // does nothing. That answer, "mobile", differs from the initial "wifi", so the check below can't
  // pass by default.
  await app.listenConnectivityChange();
  tell('none');
  expect(app.conn).toBe('mobile');
  tell('wifi');
  expect(app.conn).toBe('wifi');
});

test('A reloaded record keeps session and token, and is announced', async () => {
  const heard = vi.fn();
  emiter.on('current_user_info.update', heard);
  app.currentLogonUser = me();
  // The nick repeats the session that the request was made with, while the other session and the
  // empty token must lose to those already held.
  app.sources.currentUser = async (session) => me({ session: 'other', rc_token: '', nick: session });
  const user = await app.doUpdateCurrentLoginUserInfo();
  // Comes before the checks, so that a failing one leaves no listener behind.
  emiter.off('current_user_info.update', heard);
  expect(user).toMatchObject({ nick: 's', session: 's', rcToken: 'r' });
  expect(heard).toHaveBeenCalledExactlyOnceWith(app.currentLogonUser);
});

test('Without a login no record is loaded, and an answer after the logout doesn’t undo it', async () => {
  const ask = vi.fn(async () => {
    app.currentLogonUser = undefined;
    return me();
  });
  app.sources.currentUser = ask;
  // With an empty token the method returns before it asks.
  app.currentLogonUser = me({ rc_token: '' });
  expect(await app.doUpdateCurrentLoginUserInfo()).toBeUndefined();
  expect(ask).not.toHaveBeenCalled();
  // Now the request goes out, but `ask` logs the user out before it answers, so the sessions no
  // longer match.
  app.currentLogonUser = me();
  expect(await app.doUpdateCurrentLoginUserInfo()).toBeUndefined();
  app.currentLogonUser = me();
  // A failed request is caught and gives undefined, and the login stays.
  app.sources.currentUser = () => Promise.reject(new Error('offline'));
  expect(await app.doUpdateCurrentLoginUserInfo()).toBeUndefined();
  expect(app.currentLogonUser).toBeDefined();
});
