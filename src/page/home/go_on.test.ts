/*
 * Tests when a user whose app ended on the mic is offered the way back to his room. The user's
 * live state, the server's record of the room and the jump are mocked, while the navigation is
 * real, so its stack shows whether a question is open. The result tells whether there is a room to
 * return to, not whether he was asked.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { nav, openApp } from '#/base/navigation';
import * as rooms from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { offerToGoOn } from './go_on';

const page = { view: () => null };
/**
 * A user on the mic in room "r" unless a test overrides it; state 1 is what offerToGoOn requires.
 */
const live = (about: object = {}) =>
  new UserInfo({ id: 7, liveinfo: new LiveInfoModel({ state: 1, roomId: 'r', liveId: 'l', ...about }) });
let jump: MockInstance<typeof rooms.jumpToRoom>;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  openApp({ '/index': page, '/about': page }, '/index');
  jump = vi.spyOn(rooms, 'jumpToRoom').mockReset().mockResolvedValue(true);
  vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockResolvedValue(
    new ApiResponse(0, '', { room_id: 'r', live_id: 'l', room_type: 'PRIVATEVOICE' }),
  );
});
afterEach(() => void vi.restoreAllMocks());

// The room is found, but its type makes it a call, so nothing is offered.
test('a call is over with its app', async () => {
  const room = { room_id: 'r', live_id: 'l', room_type: 'ROOM_COMPANY', owner: 5, creator: { id: 5 } };
  vi.mocked(roomAction.doGetRoomBasicInfo).mockResolvedValue(new ApiResponse(0, '', room));
  expect(await offerToGoOn(live())).toBe(false);
});

test('whoever was on the mic is led back there, as if he had accepted an invitation, once he is done elsewhere', async () => {
  vi.useFakeTimers();
  void nav.push('/about');
  expect(await offerToGoOn(live())).toBe(true);
  await vi.advanceTimersByTimeAsync(3000);
  // Still only the two pages: the question waits as long as another page covers the home page.
  expect(nav.stack).toHaveLength(2);
  nav.pop();
  await vi.advanceTimersByTimeAsync(1000);
  // Back on the home page, the question opens as a route that is no page.
  expect(nav.stack.map(({ isPage }) => isPage)).toEqual([true, false]);
  // Closing the question with true stands for tapping "继续".
  nav.pop(true);
  vi.useRealTimers();
  await vi.waitFor(() => expect(jump).toHaveBeenCalled());
  expect(jump.mock.calls[0]).toEqual([
    expect.objectContaining({ roomId: 'r' }),
    'resume_join_live',
    { acceptInvite: true },
  ]);
});

// State 0 ends the matter at once with false. In the other case the room is found and the result
// is true, but the room entered meanwhile keeps the question from opening.
test.each<[string, boolean, () => UserInfo]>([
  ['he is nowhere', false, () => live({ state: 0 })],
  [
    'he has entered a room by now',
    true,
    () => {
      vi.spyOn(RoomAgent, 'getLatestRegisterRoom').mockReturnValue(testRoom({ roomId: 'other' }));
      return live();
    },
  ],
])('nobody is asked where %s', async (_, wasThere, user) => {
  expect(await offerToGoOn(user())).toBe(wasThere);
  expect(nav.stack).toHaveLength(1);
});
