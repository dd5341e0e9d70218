import { vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { enteredRoom, stream, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { CompanyUser } from '#/model/listed_users';
import { UserInfo } from '#/model/user';
import { Update } from '#/platform/stream/types';

export const [SHE, HE, STRANGER] = [1, 7, 9];

/**
 * A room for two for tests, with the user as one of them, on camera unless the room is still opening. `comes` and
 * `goes` bring and remove the other one.
 */
export async function enteredCall(role: 'host' | 'guest' = 'host', { isOpening = false } = {}) {
  const page = { view: () => null };
  openApp({ '/index': page, '/company_room': page, '/company_room_stop': page }, '/index');
  void pushBare('/company_room');
  const isHost = role === 'host';
  const [me, other] = isHost ? [SHE, HE] : [HE, SHE];
  const gender = isHost ? Gender.female : Gender.male;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: me, gender, session: 's' });
  const phone = testPhone();
  const services = testServices();
  vi.spyOn(roomAction, 'doPostHeartBeat').mockResolvedValue(new ApiResponse(0));
  const about = { roomType: 'ROOM_COMPANY', owner: SHE, creator: new UserInfo({ id: SHE }), heartBeatInterval: 10 };
  const room = await enteredRoom(about, [], role);
  const { call } = room;
  if (!call) throw new Error('it is no room for two');
  call.companyUser = new CompanyUser({ id: HE });
  if (!isOpening) await room.publishing.startSelfPublish('mine', isHost ? 0 : 1, role, isHost);
  const change = (type: number) =>
    room.streamAgent.watching.onZegoLiveRoomStreamUpdated(type, [stream(other, isHost ? 1 : 0)]);
  return { room, call, phone, ...services, comes: () => change(Update.Added), goes: () => change(Update.Deleted) };
}
