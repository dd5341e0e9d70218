import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { MicPresence } from './mic_presence';

beforeEach(() => {
  vi.useFakeTimers();
  testPhone();
  testServices();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[what: string, lostAfter: number]>([
  ['before he is asked', 60],
  ['while he is asked', 200],
])('the room of a host who has left the app closes, also if the connection is lost %s', async (_what, lostAfter) => {
  const data = { check_duration_without_male: 180, alert_response_duration: 120 };
  vi.spyOn(ztAction, 'doGetDynConfigByKey')
    .mockResolvedValueOnce(new ApiResponse(-1))
    .mockResolvedValue(new ApiResponse(0, '', { configs: [{ key: 'room_alive_check', onoff: 1, data }] }));
  const room = await enteredRoom({ owner: 1, hostStreamId: 'own' }, [], 'host');
  await room.publishing.startSelfPublish('own', 0, 'host', true);
  const presence = new MicPresence(room).begin();
  await vi.advanceTimersByTimeAsync(5000);
  const close = vi.spyOn(room.closing, 'handleHostCloseRoom').mockResolvedValue();
  emiter.emit('app_lifecycle_paused');
  await vi.advanceTimersByTimeAsync(lostAfter * 1000);
  vi.mocked(streamEngine.room.login).mockResolvedValueOnce({ code: 5, streams: [] });
  void room.recovery.onLiveRoomDisconnect(3);
  await vi.advanceTimersByTimeAsync(300_000);
  presence.end();
  expect(close).toHaveBeenCalledOnce();
});

test('a guest who has left the app and does not answer leaves the mic', async () => {
  const data = { check_duration_without_male: 180, alert_response_duration: 120 };
  const told = new ApiResponse(0, '', { configs: [{ key: 'room_alive_check', onoff: 1, data }] });
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(told);
  const room = await enteredRoom({ owner: 5 });
  const presence = new MicPresence(room).begin();
  room.publishing.agree();
  await room.publishing.startSelfPublish('mine', 1, 'guest', true);
  emiter.emit('app_lifecycle_paused');
  const leave = vi.spyOn(room.mic, 'handleGuestOffLive').mockResolvedValue();
  await vi.advanceTimersByTimeAsync(299_000);
  expect(leave).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(2000);
  presence.end();
  expect(leave).toHaveBeenCalledOnce();
});
