import { afterEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { RoomAgent } from '#/features/room/room_agent';
import { testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { CompanyUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { CompanyRoomState } from './call_room_state';

const HE = 7;

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** She comes into a room for two. `code`: 0 lets her in. */
function begin(code: number) {
  const page = { view: () => null };
  openApp({ '/index': page, '/company_room': page }, '/index');
  void pushBare('/company_room');
  const user = new UserInfo({ id: 1, gender: Gender.female, session: 's' });
  Dadavav.instance.currentLogonUser = user;
  vi.spyOn(streamEngine.room, 'login').mockResolvedValue({ code, streams: [] });
  const roomInfo = new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'ROOM_COMPANY', creator: user });
  const about = { companyUser: new CompanyUser({ id: HE }), publishStreamId: 'mine' };
  return new CompanyRoomState({ roomInfo, roomUser: { user, role: 'host' }, ...about }, nav.current);
}

test('whoever looks at something else for too long as her call begins reads that, not that the connection failed', async () => {
  vi.useFakeTimers();
  const { toast } = testServices();
  const call = begin(0);
  call.room.publishing.agree();
  Dadavav.instance.appLifecycleState = 'paused';
  void call.enter();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(toast.at(-1)).toBe('你离开太久，通话已结束');
  Dadavav.instance.appLifecycleState = 'resumed';
  call.end();
  vi.useRealTimers();
});
