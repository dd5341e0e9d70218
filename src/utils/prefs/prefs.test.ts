import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';
import * as chat from './chat';
import * as home from './home';
import * as liveRoom from './live_room';
import * as login from './login';
import * as match from './match';
import * as newUser from './new_user';
import * as otherRooms from './other_rooms';
import * as profile from './profile';
import * as social from './social';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const NOW = Date.UTC(2024, 2, 2, 12);
let id = 5000;

/** Each test is another user's. */
function enter(user: Partial<UserInfo> = {}) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ++id, ...user });
}
const later = (ms: number) => vi.setSystemTime(Date.now() + ms);
/** As the server writes it, in the phone's time. */
const written = (time: number) => {
  const date = new Date(time - new Date(time).getTimezoneOffset() * MINUTE);
  return date.toISOString().slice(0, 19).replace('T', ' ');
};

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  enter();
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('the shield keeps invitations away for its minutes of server time', () => {
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValueOnce(11_799).mockReturnValueOnce(11_800);
  login.setUserShieldModalDuration(30);
  login.setLastClickShieldModalTimes(10_000);
  expect([login.getIsShowShieldModal(), login.getIsShowShieldModal()]).toEqual([false, true]);
});

test('an empty style of the bottom bar leaves the one before', () => {
  login.saveBottomBarData({ versionCode: 3 });
  login.saveBottomBarData({});
  expect(login.getBottomBarData()).toEqual({ versionCode: 3 });
  login.removeBottomBarData();
  expect(login.getBottomBarData()).toEqual({});
});

test('muting is counted by day, and that the user ever muted is remembered', () => {
  expect(liveRoom.hasUserMutedManually()).toBe(false);
  liveRoom.setLastMuteTimes(3);
  later(24 * HOUR);
  expect([liveRoom.getLastMuteTimes(), liveRoom.hasUserMutedManually()]).toEqual([0, true]);
});

test('searched songs: the latest first, each once', () => {
  for (const word of ['晴天', '七里香', '晴天', '']) otherRooms.saveKtvSearchSongHistory(word);
  expect(otherRooms.getKtvSearchSongHistory()).toEqual(['晴天', '七里香']);
  for (const word of ['晴天', '夜曲', '七里香']) otherRooms.deleteKtvSearchSongHistory(word);
  expect(otherRooms.getKtvSearchSongHistory()).toEqual([]);
});

test('the hint at VIP is noted once a day', () => {
  expect([1, 2].map(() => chat.setSocialPageOpenVipTag('2024-3-2'))).toEqual([true, false]);
  expect(['2024-3-2', '2024-3-3'].map(chat.getSocialPageOpenVipTag)).toEqual([true, false]);
});

test('an invitation back into a room may be sent every 18 minutes', () => {
  PrefX.remove('key_last_send_local_notification');
  expect(home.canSendLocalNotification()).toBe(true);
  home.saveLastSendLocalNotificationTime();
  later(18 * MINUTE);
  expect(home.canSendLocalNotification()).toBe(false);
  later(1);
  expect(home.canSendLocalNotification()).toBe(true);
  later(400 * 24 * HOUR);
  home.saveLastSendLocalNotificationTime();
  later(-400 * 24 * HOUR); // the clock was wrong
  expect(home.canSendLocalNotification()).toBe(true);
});

test('the prompts may show again after they were cleared', () => {
  profile.setAvatarToast(false);
  profile.setAuthenticationStatus(false);
  profile.clearToastStatus();
  expect([profile.getAvatarToast(), profile.getAuthenticationStatus()]).toEqual([true, true]);
});

test('the gift bag is offered three times a day in live rooms', () => {
  const asked = [1, 2, 3, 4].map(() => {
    const may = newUser.checkInLiveRoom();
    newUser.saveInLiveRoom();
    return may;
  });
  expect(asked).toEqual([true, true, true, false]);
  later(24 * HOUR);
  expect(newUser.checkInLiveRoom()).toBe(true);
});

test('the gift for new men shows once on the first day and once later', () => {
  enter({ registerTime: written(NOW - 23 * HOUR) });
  expect(newUser.newUserMaleShowGift()).toBe(true);
  newUser.saveNewUserMaleShowGift();
  expect(newUser.newUserMaleShowGift()).toBe(false);
  later(2 * HOUR);
  expect(newUser.newUserMaleShowGift()).toBe(true);
  newUser.saveNewUserMaleShowGift();
  later(72 * HOUR);
  expect(newUser.newUserMaleShowGift()).toBe(false);
});

test.each([undefined, '', 'unknown'])('a man whose registration time is %s gets no gift', (registerTime) => {
  enter({ registerTime });
  expect([newUser.newUserMaleShowGift(), newUser.saveNewUserMaleShowGift()]).toEqual([false, false]);
});

test('a chat with a woman is the first one only once', () => {
  const first = newUser.isFirstEnterPrivateImWithFemaleUid;
  expect([first(77), first(77), first(78), first(0), first(undefined)]).toEqual([true, false, true, false, false]);
});

test('seen moments are counted once each, up to 30', () => {
  const counts = [1, 1, ...Array.from({ length: 40 }, (_, i) => i + 1)].map(newUser.saveDynamicCardCount);
  expect([counts[0], counts[1], counts.at(-1), newUser.saveDynamicCardCount(undefined)]).toEqual([1, 1, 30, 0]);
});

test('an empty match list leaves nothing behind', () => {
  match.setMatchList(['{"uid":1}', '{"uid":2}']);
  expect(match.getMatchList()).toHaveLength(2);
  match.setMatchList([]);
  expect([match.getMatchList(), PrefX.get(`key_match_list_cache_${id}`)]).toEqual([[], undefined]);
});

test('contacts count by person and day', () => {
  for (const owner of [1, 2, 3, 3]) social.saveClickMyBlindDateContactCount({ id: owner });
  expect(social.getClickMyBlindDateContactCount()).toBe(3);
  later(24 * HOUR);
  expect(social.getClickMyBlindDateContactCount()).toBe(0);
  social.saveClickMyBlindDateContactCount({ id: 1 });
  expect(social.getClickMyBlindDateContactCount()).toBe(1);
});

test('an empty list leaves the seen users as they were', () => {
  social.setAlreadyLookUsersWithIds([7, 8]);
  expect(social.setAlreadyLookUsersWithIds([])).toBe(false);
  expect(social.getAlreadyLookUsers()).toEqual([7, 8]);
});
