/*
 * Checks where a guest ends up when the jump into the host's private room fails.
 */
import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import * as jump from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { testRoom } from '#/features/room/test_room';
import { RoomInfo } from '#/model/room';
import { followIntoPrivateRoom } from './move_to_private_room';

test.each([
  ['goes home', false, '/index'],
  ['stays in another one where he is by then', true, '/live_room'],
])('a guest who isn’t let into the private room of his host %s', async (_, isElsewhere, page) => {
  openApp(Object.fromEntries(['/index', '/live_room'].map((name) => [name, { view: () => null }])), '/index');
  void pushBare('/live_room');
  // The jump always fails here. In the second case a room with id 3 is registered during the jump,
  // as if the guest had entered it meanwhile, so its page must stay open.
  vi.spyOn(jump, 'jumpToRoom').mockImplementation(async () => {
    if (isElsewhere) void RoomAgent.registerRoomController(testRoom({ roomId: '3' }));
    return false;
  });
  await followIntoPrivateRoom(testRoom({ roomId: '1' }), new RoomInfo({ roomId: '2' }));
  expect(nav.current.name).toBe(page);
});
