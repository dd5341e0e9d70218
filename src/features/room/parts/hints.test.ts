import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { react } from '../reactions';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testPhone, testServices } from '../test_room';

const HOST = 1;

beforeEach(() => {
  vi.useFakeTimers();
  testPhone();
  testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[gender: Gender, roomType: string, seconds: number, hasLeft: boolean, notices: number]>([
  [Gender.male, 'PRIVATE', 70, false, 1],
  [Gender.male, 'ROOM_COMPANY', 70, false, 1],
  [Gender.male, 'PRIVATE', 20, false, 0],
  [Gender.male, 'PRIVATE', 70, true, 0],
  [Gender.female, 'PRIVATE', 70, false, 0],
  [Gender.male, 'LIVE', 70, false, 0],
])('whoever pays by the minute and leaves the app for longer is reminded of it', async (gender, roomType, ...story) => {
  const [seconds, hasLeft, notices] = story;
  const remind = vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockReturnValue(undefined);
  const takeAway = vi.spyOn(LocalNotification, 'cancelNotificationAbout').mockReturnValue(undefined);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender, session: 's' });
  const room = await enteredRoom({ roomType, owner: HOST }, [], 'guest');
  await room.publishing.startSelfPublish('mine', 1, 'guest', true);
  vi.spyOn(Dadavav.instance, 'appLifecycleState', 'get').mockReturnValue('paused');
  emiter.emit('app_lifecycle_paused');
  if (hasLeft) room.publishing.stopSelfPublish();
  await vi.advanceTimersByTimeAsync(seconds * 1000);
  emiter.emit('app_lifecycle_resumed');
  await vi.advanceTimersByTimeAsync(70_000);
  expect(remind).toHaveBeenCalledTimes(notices);
  if (notices) expect(takeAway).toHaveBeenCalledWith(HOST, expect.any(String));
});

test.each([
  ['who has come to her private room', true, 1],
  ['whose line was broken for a moment', false, 0],
])('a host who looks at something else is called back to a guest %s, until he leaves', async (_, isNew, notices) => {
  const tell = vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockReturnValue(undefined);
  const takeAway = vi.spyOn(LocalNotification, 'cancelNotificationAbout').mockReset().mockReturnValue(undefined);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: HOST, gender: Gender.female, session: 's' });
  const room = await enteredRoom({ roomType: 'PRIVATE', owner: HOST }, [], 'host');
  vi.spyOn(Dadavav.instance, 'appLifecycleState', 'get').mockReturnValue('paused');
  const guest = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 7 }), room.roomInfo, 'his');
  room.tell('onSeatTaken', Object.assign(guest, { republish: !isNew }));
  expect([tell, takeAway].map(({ mock }) => mock.calls.length)).toEqual([notices, 0]);
  await react(room, { ctrlType: Kind.leaveChatRoom, sender: guest.publisher } as RoomMessageCtrl);
  expect(takeAway).toHaveBeenCalledTimes(notices);
});
