import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { roomAction } from '#/api/room_action';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomMsgBase } from '#/model/live_room_msg';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomScene, ShowFlag } from '#/model/room_scene';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { HideInfo, UserNobleInfo } from '#/model/user_details';
import type { ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { PrefX } from '#/utils/pref_x';
import * as toasts from '#/utils/toast/toast_util';
import { react } from '../reactions';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, testPhone, testServices } from '../test_room';

/** What a room and its host do about those who come to the mic, sit there and leave it. */

const [ME, HOST] = [7, 1];
const config = DorvZTConfigManager.instance;
let services: ReturnType<typeof testServices>;
let played: Set<string>;
let rows: LiveRoomMsgBase[];

beforeEach(() => {
  vi.useFakeTimers();
  const page = { view: () => null };
  openApp({ '/index': page, '/private_audience_quit': page }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session: 's' });
  testPhone();
  services = testServices();
  played = new Set();
  rows = [];
  let textures = 0;
  vi.spyOn(streamEngine.player, 'createRenderer').mockImplementation(async () => ++textures);
  vi.spyOn(streamEngine.player, 'start').mockImplementation(async (id) => !!played.add(id));
  vi.spyOn(streamEngine.player, 'stop').mockImplementation((id) => void played.delete(id));
  vi.spyOn(roomAction, 'doGetRoomInfo').mockRejectedValue(new Error('nobody asks for it here'));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  PrefX.remove(`key_last_mute_day__${ME}`);
  config.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

async function open(role: RoomUserRole = 'audience', roomType = 'LIVE') {
  const room = await enteredRoom({ owner: role === 'host' ? ME : HOST, roomType }, [], role);
  vi.spyOn(room.messageController, 'onLiveRoomMsgReceived').mockImplementation((row) => void rows.push(row));
  room.actionAgent.enter({ is_send_invitation: 1 });
  if (role !== 'audience') await room.publishing.startSelfPublish('mine', role === 'host' ? 0 : 2, role, true);
  rows.length = 0;
  return room;
}

function guest(room: RoomController, uid: number, pos: number, streamId = `s${uid}`, about: Partial<UserInfo> = {}) {
  const user = new UserInfo({ id: uid, nick: `N${uid}`, gender: pos, ...about });
  return new LiveRoomOnLiveUser(JSON.stringify({ pos }), user, room.roomInfo, streamId);
}
const seats = (room: RoomController) =>
  room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser?.streamId ?? '').join();
const shown = () => rows.map(({ type }) => type);

test('one seat, one guest, one stream', async () => {
  const room = await open();
  await room.stage.handleUserJoinLive(guest(room, 2, 1));
  await room.stage.handleUserJoinLive(guest(room, 2, 1)); // told twice
  expect([seats(room), [...played], shown()]).toEqual([',s2,', ['s2'], ['joinLiveActionMsg']]);
  const seat = room.getOnLiveItemControllerByUserId(2);
  const former = seat?.textureId;
  await room.stage.handleUserJoinLive(guest(room, 2, 1, 'newer'));
  expect(seat?.textureId).not.toBe(former); // otherwise the last picture would stand still
  await room.stage.handleUserOffLive(guest(room, 2, 1)); // only the guest's former stream has ended
  expect([seats(room), [...played]]).toEqual([',newer,', ['newer']]);
  await room.stage.handleUserJoinLive(guest(room, 3, 1));
  expect([seats(room), [...played]]).toEqual([',s3,', ['s3']]);
  await room.stage.handleUserJoinLive(guest(room, 3, 1, 'called'), true); // the server reports a guest who is there already
  expect(seats(room)).toBe(',s3,');
});

test.each([
  ['LIVE', true, ',,s9'],
  ['PRIVATE', false, ',,'],
])('%s: a guest whose seat is given to another user leaves the mic', async (roomType, isIn, after) => {
  const room = await open('guest', roomType);
  void room.stage.handleUserJoinLive(guest(room, 9, 2));
  await vi.advanceTimersByTimeAsync(100);
  expect([seats(room), room.isRegistered]).toEqual([after, isIn]);
  expect(nav.current.name).toBe(isIn ? '/index' : '/private_audience_quit');
  expect(roomAction.doEndLink).toHaveBeenCalledWith('r1', 'l1', 'mine');
});

test.each<[what: string, about: Partial<UserInfo>, isHinted: boolean]>([
  ['60', { age: 60 }, false],
  ['61', { age: 61 }, true],
  ['unknown', { age: 999 }, false],
  ['61, and 30 in his papers', { age: 61, userFlag: 4, realAge: 30 }, true],
  ['61, in his papers too', { age: 61, userFlag: 4, realAge: 61 }, false],
])('the host learns of a guest whose age is %s', async (_what, about, isHinted) => {
  const room = await open('host');
  await room.stage.handleUserJoinLive(guest(room, 2, 1, 's2', about));
  expect(shown().includes('notice')).toBe(isHinted);
});

test('three times a day somebody may close his own microphone', async () => {
  const room = await open('guest');
  const results: boolean[] = [];
  for (let i = 0; i < 4; i++) results.push(await room.muting.mutePublish(true), await room.muting.mutePublish(false));
  expect(results).toEqual([true, true, true, true, true, true, false, true]);
  expect(room.muting.remainingMuteTimes).toBe(0);
});

test.each<[what: string, act: (room: RoomController) => unknown, isAsked: boolean]>([
  ['stays silent', () => {}, true],
  ['speaks again', (room) => room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), false), false],
  ['has stepped down', (room) => room.mic.handleGuestOffLive(), false],
])('a guest who was muted and %s', async (_what, act, isAsked) => {
  Object.assign(config, { muteHintOnOff: true, muteHintTime: 60 });
  const room = await open('guest');
  await room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), true);
  await act(room);
  await vi.advanceTimersByTimeAsync(61_000);
  expect(nav.stack).toHaveLength(isAsked ? 2 : 1);
  await room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), false);
  expect(nav.stack).toHaveLength(1);
});

const invited = () => services.said.filter(([kind]) => kind === 'inviteJoinLive').map(([, target]) => Number(target));
const hidden = { nobleInfo: new UserNobleInfo({ noble: 2 }), hideInfo: new HideInfo({ hideSelf: 1 }) };

test.each<[who: string, extra: object, seconds: number | undefined, about?: Partial<UserInfo>]>([
  ['a guest', {}, 10],
  ['one who was referred', { jump_source: 'reminder', auto_invite_type: true, auto_invite_time: 3 }, 3],
  ['one who was referred by an app that wants no invitation', { jump_source: 'invite' }, undefined],
  ['a noble who hides', {}, undefined, hidden],
])('the host’s app invites %s', async (_who, extra, seconds, about) => {
  const room = await open('host');
  room.arrivals.onUserJoinRoom(new UserInfo({ id: 20, gender: 1, ...about }), { ...extra });
  await vi.advanceTimersByTimeAsync((seconds ?? 60) * 1000 - 100);
  expect(invited()).toEqual([]);
  await vi.advanceTimersByTimeAsync(200);
  expect(invited()).toEqual(seconds === undefined ? [] : [20]);
});

test('whoever found no free seat is invited when one is free, unless he has gone', async () => {
  const room = await open('host');
  await room.stage.handleUserJoinLive(guest(room, 2, 1));
  const [waiting, gone] = [20, 21].map((id) => new UserInfo({ id, gender: 1 }));
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (uid) => (uid === 20 ? waiting : gone));
  for (const user of [waiting, gone]) room.arrivals.onUserJoinRoom(user as UserInfo, {});
  await vi.advanceTimersByTimeAsync(11_000);
  expect(invited()).toEqual([]);
  const leaving = new RoomMessageCtrl({} as ImMessage, gone as UserInfo, RoomMessageCtrlType.leaveChatRoom, 'r1');
  await react(room, leaving);
  await room.stage.handleUserOffLive(room.checkUserOnLive(2));
  await vi.advanceTimersByTimeAsync(6000);
  expect(invited()).toEqual([20]);
});

test('a guest who has come in with his seat is left alone when he steps down', async () => {
  const room = await open('host');
  const back = guest(room, 2, 1);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(back.publisher);
  await room.stage.handleUserJoinLive(back);
  room.arrivals.onUserJoinRoom(back.publisher as UserInfo, {});
  await vi.advanceTimersByTimeAsync(11_000);
  await room.stage.handleUserOffLive(back);
  await vi.advanceTimersByTimeAsync(6000);
  expect(invited()).toEqual([]);
});

test('an invitation to the mic closes when the user is there by another way', async () => {
  const room = await open();
  const close = vi.spyOn(toasts, 'dismissGroupKeyAllToast');
  room.invitations.showInviteJoinLiveAlertDialog(new UserInfo({ id: HOST }), false);
  room.tell('onJoinLive');
  expect(close).toHaveBeenCalledOnce();
});

test('followers hear of a guest as often as a day allows, and only if he wants', async () => {
  const room = await open();
  const { applying, hasSeletPushSwitch: isOn } = room;
  room.pushTimes = 1;
  const flip = () => {
    applying.handleSwitchPushStatus();
    return isOn.value;
  };
  expect([flip(), flip(), flip()]).toEqual([true, false, true]);
  await room.mic.handleAudienceJoinLiveToGuest();
  expect(room.pushTimes).toBe(0);
  expect(services.toast).not.toContain('今天通知次数已超过上限了哦～');
  expect(flip()).toBe(false);
  expect(services.toast).toContain('今天通知次数已超过上限了哦～');
});

test('a birthday is as long as its scene', async () => {
  const { record, roomInfo } = await open('host');
  const change = (roomScene: RoomScene) => {
    roomInfo.showFlag = new ShowFlag({ roomScene });
    record.addChangeRoomSceneCount();
  };
  change(RoomScene.birthday);
  vi.advanceTimersByTime(90_500);
  change(RoomScene.general);
  expect(record.getBirthdaySceneTimestamp()).toBe(90.5);
  expect(record.getBirthdaySceneTimestamp()).toBeLessThan(0);
});
