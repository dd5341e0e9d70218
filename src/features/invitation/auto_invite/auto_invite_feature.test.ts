/*
 * Checks when invitations to the seats of a private room go out, with a faked clock and faked
 * server calls. One helper builds the room and returns functions that seat a guest, or let time
 * pass and tell who was invited meanwhile. The tests change seats, switches, stored settings or
 * the configured pause, and compare the genders invited in each stretch of time.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { testRoom } from '#/features/room/test_room';
import { Gender } from '#/model/gender';
import { AutoInviteConfig } from '#/model/invitation';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { RoomAutoInvites } from './auto_invite_feature';

const { female, male } = Gender;

/** A private room whose host sees a seat for each. Invitations go out every 30 seconds. */
function privateRoom() {
  // Comes before the room is made, so that its timers run on the faked clock.
  vi.useFakeTimers();
  const send = vi.spyOn(roomAction, 'doSendAutoInvite').mockResolvedValue(new ApiResponse(0));
  const store = vi.spyOn(roomAction, 'doSetAutoInviteSwitchStatus').mockResolvedValue(new ApiResponse(0));
  const config = { female: [{ frequency: 30 }], male: [{ frequency: 30 }] };
  duvArurConfig.privateAutoInviteConfig = AutoInviteConfig.fromJson(config);
  const room = testRoom({ roomId: 'r1', roomType: 'PRIVATE' });
  const invites = room.autoInvites as RoomAutoInvites;
  /** Who has been invited since the last look. */
  const sent = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    // splice empties the list of calls, so each look covers only its own stretch.
    return send.mock.calls.splice(0).map(([, gender]) => gender);
  };
  const sit = (gender: Gender.female | Gender.male, isThere: boolean) => {
    const seat = room.onLiveUsersController.onLiveItems[gender];
    const guest = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 5, gender }), room.roomInfo, 's5');
    if (seat) seat.onLiveUser = isThere ? guest : undefined;
    // Told after the seat has changed, because the feature's handlers look at the seat and not at
    // the guest.
    room.tell(isThere ? 'onSeatTaken' : 'onSeatLeft', guest);
  };
  return { invites, room, sent, sit, store };
}

test('invitations to a seat stop when it is taken, and go on when it is free again', async () => {
  const { invites, sent, sit } = privateRoom();
  const told = new ApiResponse(0, '', { female_switch: 0, male_switch: 1 });
  vi.spyOn(roomAction, 'doGetAutoInviteSwitchStatus').mockResolvedValue(told);
  await invites.load();
  // A switch value of 0 means on, so only the female seat invites: at once, then at 30 and 60
  // seconds. The second look ends at 29 and sees nothing; the third runs to 60 and sees two.
  expect([sent(0), sent(29), sent(31)]).toEqual([[female], [], [female, female]]);
  sit(female, true);
  expect(sent(90)).toEqual([]);
  sit(female, false);
  expect([sent(0), sent(30)]).toEqual([[female], [female]]);
});

test('the host’s switch works at once, also while the stored setting loads', async () => {
  const { invites, sent, store } = privateRoom();
  let answer = (_: ApiResponse) => {};
  vi.spyOn(roomAction, 'doGetAutoInviteSwitchStatus').mockReturnValue(new Promise((done) => (answer = done)));
  const loading = invites.load();
  invites.switch(male, true);
  // The female switch isn't known yet and is stored as 1, off; the male one is 0, on.
  expect([sent(0), store.mock.lastCall]).toEqual([[male], ['r101', 1, 0]]);
  answer(new ApiResponse(0, '', { female_switch: 1, male_switch: 1 }));
  await loading;
  // The late answer says off for both, but only the female switch takes it; the host's own choice
  // stands.
  expect([invites.isWanted, sent(30)]).toEqual([{ [female]: false, [male]: true }, [male]]);
  store.mockResolvedValueOnce(new ApiResponse<never>(-1));
  invites.switch(male, false);
  expect(sent(90)).toEqual([]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(store.mock.calls.slice(1)).toEqual(Array(2).fill(['r101', 1, 1])); // the first one was lost
});

test('invitations begin once the setting and the pause between them are known', async () => {
  const { invites, sent } = privateRoom();
  const { privateAutoInviteConfig: config } = duvArurConfig;
  // Without a configured pause it comes to 0, which holds invitations back although the switch is
  // on.
  duvArurConfig.privateAutoInviteConfig = new AutoInviteConfig();
  const told = new ApiResponse(0, '', { female_switch: 0, male_switch: 1 });
  vi.spyOn(roomAction, 'doGetAutoInviteSwitchStatus')
    .mockResolvedValue(told)
    .mockResolvedValueOnce(new ApiResponse<never>(-1));
  const loading = invites.load();
  await vi.advanceTimersByTimeAsync(2000);
  await loading;
  expect([invites.isWanted[female], sent(60)]).toEqual([true, []]);
  duvArurConfig.privateAutoInviteConfig = config;
  // This event makes the feature look at the pauses again, so the first invitation goes out right
  // then.
  emiter.emit('refresh_index_page');
  expect([sent(0), sent(30)]).toEqual([[female], [female]]);
});
