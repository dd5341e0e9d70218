import { expect, test, vi } from 'vitest';
import { nav, openApp, showSheet } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import * as jump from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { testRoom } from '#/features/room/test_room';
import { RoomInfo } from '#/model/room';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { followIntoPrivateRoom } from './enter_private_room';

function enterAnother() {
  nav.popUntil('/index');
  void pushBare('/live_room');
  void RoomAgent.registerRoomController(testRoom({ roomId: '3' }));
}

test.each<[what: string, connection: Connection, does: () => void, entries: number, page: string]>([
  ['his phone changes networks', 'mobile', () => {}, 2, '/live_room'],
  ['his line is back', 'none', () => {}, 2, '/live_room'],
  ['he has gone home meanwhile', 'none', () => nav.popUntil('/index'), 1, '/index'],
  ['he looks at somebody there meanwhile', 'none', () => void showSheet(null), 1, '/index'],
  ['the server refuses', 'wifi', () => {}, 1, '/index'],
  ['he is in another one', 'none', enterAnother, 1, '/live_room'],
])('a guest whom his host calls into her private room, but %s', async (_, connection, does, entries, page) => {
  vi.useFakeTimers();
  openApp(Object.fromEntries(['/index', '/live_room'].map((name) => [name, { view: () => null }])), '/index');
  void pushBare('/live_room');
  vi.spyOn(connectivity, 'current').mockResolvedValue(connection);
  let hear = (_connection: Connection) => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    hear = listener;
    return () => {};
  });
  const dismiss = vi.spyOn(toasts, 'dismissDefaultAllToast').mockReset();
  const enter = vi.spyOn(jump, 'jumpToRoom').mockReset().mockResolvedValue(true);
  enter.mockImplementationOnce(async () => {
    if (connection === 'mobile') hear(connection);
    return false;
  });
  void followIntoPrivateRoom(testRoom({ roomId: '1' }), new RoomInfo({ roomId: '2' }));
  await vi.advanceTimersByTimeAsync(1000);
  does();
  await vi.advanceTimersByTimeAsync(30_000);
  expect([enter.mock.calls.length, nav.current.name]).toEqual([entries, page]);
  if (entries > 1) expect(dismiss).toHaveBeenCalledOnce(); // he doesn't read that it has failed
});
