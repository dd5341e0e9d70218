import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { BadgeManager } from '#/control/badge_manager';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { globalFloatMsgQueue, queueBanner } from '#/control/message/banner_queue';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { myClub } from '#/features/clubs/my_club';
import { RoomAgent } from '#/features/room/room_agent';
import { vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { GlobalFloatMsgRecharge } from '#/model/global_float_msg';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { TesMarVideoCallGuard } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { getSearchContentList, setSearchContentList } from '#/utils/prefs/home';
import { getVoiceRoomTitle, setVoiceRoomTitle } from '#/utils/prefs/live_room';
import { getCurrentUserLocationInfo, setCurrentUserLocationInfo } from '#/utils/prefs/login';
import { getLastLogonUser, setLastLogonUser } from '#/utils/prefs/logon_user';
import * as toasts from '#/utils/toast/toast_util';
import { closeAccount, logout } from './logout';

const page = { view: () => null };
const logIn = async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', rcToken: 't' });
  await setLastLogonUser(Dadavav.instance.currentLogonUser);
};
const turn = () => new Promise((done) => setTimeout(done));

beforeEach(async () => {
  openApp({ '/': page, '/index': page, '/personal/setup': page }, '/index');
  void nav.push('/personal/setup');
  vi.spyOn(imClient, 'disconnect').mockResolvedValue();
  await logIn();
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('leads to the first page and forgets the user, once', async () => {
  const leave = vi.spyOn(RoomAgent, 'leaveAllRoom');
  const unguard = vi.spyOn(TesMarVideoCallGuard, 'stopGuardServer').mockResolvedValue();
  const clearBar = vi.spyOn(LocalNotification, 'cancelAllNotification').mockReturnValue(undefined);
  setSearchContentList(['小雨']);
  setVoiceRoomTitle('陈默的深夜电台');
  setCurrentUserLocationInfo(['120.1', '30.2']);
  UserCacheManager.instance.putUserInCache(new UserInfo({ id: 9, nick: '小雨', distance: '3km' }));
  await Promise.all([logout(), logout({ source: 'second' })]);
  expect([leave.mock.calls, unguard.mock.calls]).toEqual([[[{ deleteRoomController: true }]], [[]]]);
  expect(nav.stack.map(({ name, args }) => [name, args])).toEqual([['/', { nav_manual: true, source: 'logout' }]]);
  expect(Dadavav.instance.currentLogonUser).toBeDefined();
  await turn();
  expect([Dadavav.instance.currentLogonUser, await getLastLogonUser()]).toEqual([undefined, undefined]);
  expect([getSearchContentList(), getVoiceRoomTitle(), getCurrentUserLocationInfo()]).toEqual([[], '', []]);
  expect(clearBar).toHaveBeenCalledOnce();
  expect(UserCacheManager.instance.userInfoOutDate(9)).toBe(true);

  await logout();
  await logIn();
  await logout();
  expect(leave).toHaveBeenCalledTimes(2);
  await turn();
});

test('what features know of the user is forgotten', async () => {
  vipOffer.activityType = 4;
  duvArurConfig.isPrepaidSvip = true;
  myClub.myCorner = new Group({ gid: 3 });
  queueBanner(new GlobalFloatMsgRecharge());
  await logout();
  await turn();
  const left = [vipOffer.activityType, duvArurConfig.isPrepaidSvip, myClub.myCorner, globalFloatMsgQueue.length];
  expect(left).toEqual([0, false, undefined, 0]);
});

test('steps that fail or never end don’t keep the user logged in', async () => {
  vi.useFakeTimers();
  vi.spyOn(RoomAgent, 'leaveAllRoom').mockReturnValue(new Promise(() => {}));
  for (const broken of [registry, BadgeManager.instance])
    vi.spyOn(broken, 'clear').mockImplementation(() => {
      throw new Error('broken');
    });
  const leaving = logout();
  await vi.advanceTimersByTimeAsync(5000);
  await leaving;
  await vi.runAllTimersAsync();
  expect([nav.current.name, Dadavav.instance.currentLogonUser, await getLastLogonUser()]).toEqual([
    '/',
    undefined,
    undefined,
  ]);
});

test('the stored login goes first, so that it is gone if the app is ended meanwhile', async () => {
  vi.useFakeTimers();
  vi.spyOn(RoomAgent, 'leaveAllRoom').mockReturnValue(new Promise(() => {}));
  const leaving = logout();
  await vi.advanceTimersByTimeAsync(10);
  expect(await getLastLogonUser()).toBeUndefined();
  await vi.runAllTimersAsync();
  await leaving;
});

test.each([
  ['session', false],
  ['logout', true],
])('toasts go, unless they tell why the user has to leave: %s', async (source, isGone) => {
  const onDismiss = vi.fn();
  toasts.showToastWidget('登录身份信息已过期，请重新登录', { onDismiss });
  await logout({ source });
  await turn();
  expect(onDismiss).toHaveBeenCalledTimes(isGone ? 1 : 0);
  toasts.dismissAllToast();
});

test.each(['session', 'logout'])(
  'toasts about messages to the user don’t stay on the first page: %s',
  async (source) => {
    const gone = vi.fn();
    const hear = (words: string) =>
      toasts.showToastWidget(words, { groupKey: 'message', onDismiss: () => gone(words) });
    vi.mocked(imClient.disconnect).mockImplementation(async () => hear('睡了吗'));
    hear('在吗');
    await logout({ source });
    await turn();
    expect(gone.mock.calls).toEqual([['在吗'], ['睡了吗']]);
  },
);

test.each([
  [0, '/', { nav_manual: true, source: 'cancel' }],
  [723, '/index', undefined],
  [500, '/personal/setup', undefined],
])('an account is closed only if the server agrees: %i', async (code, current, args) => {
  const shown = vi.spyOn(toasts, 'showToastWidget');
  vi.spyOn(loginAction, 'closeAccount').mockResolvedValue(new ApiResponse(code, '服务器的话'));
  await closeAccount('request', '13800000000', '123456', '1', '86');
  expect([nav.current.name, nav.current.args]).toEqual([current, args]);
  expect(shown).toHaveBeenCalledExactlyOnceWith('服务器的话');
  await turn();
});
