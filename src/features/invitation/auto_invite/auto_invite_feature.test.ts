import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { testRoom } from '#/features/room/test_room';
import { Gender } from '#/model/gender';
import { AutoInviteConfig } from '#/model/invitation';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';

test('invitations go out as often as the server wants, until the host ends them or the seat is taken', () => {
  vi.useFakeTimers();
  const send = vi.spyOn(roomAction, 'doSendAutoInvite').mockResolvedValue(new ApiResponse(0));
  const store = vi.spyOn(roomAction, 'doSetAutoInviteSwitchStatus').mockResolvedValue(new ApiResponse(0));
  const config = { female: [{ frequency: 30 }], male: [{ frequency: 0 }] };
  vi.spyOn(duvArurConfig, 'privateAutoInviteConfig', 'get').mockReturnValue(AutoInviteConfig.fromJson(config));
  const room = testRoom({ roomId: 'r1', roomType: 'PRIVATE' });
  const invites = room.autoInvites;
  const sent = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return send.mock.calls.length;
  };
  invites?.switch(Gender.female, true);
  expect([sent(0), sent(29), sent(31)]).toEqual([1, 1, 3]);
  invites?.switch(Gender.female, false);
  invites?.switch(Gender.male, true);
  expect(sent(90)).toBe(3);
  expect(store.mock.lastCall).toEqual(['r101', 1, 0]);
  invites?.switch(Gender.female, true);
  const publisher = new UserInfo({ id: 5, gender: Gender.female });
  const guest = new LiveRoomOnLiveUser(undefined, publisher, room.roomInfo, 's5');
  invites?.onSeatTaken(guest);
  expect([sent(90), invites?.isWanted]).toEqual([4, { [Gender.female]: true, [Gender.male]: true }]);
  const seat = room.onLiveUsersController.onLiveItems[Gender.female];
  if (seat) seat.onLiveUser = guest;
  invites?.switch(Gender.female, true);
  expect(sent(90)).toBe(4);
});
