import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import * as jump from '#/features/room/jump_to_room';
import { testRoom } from '#/features/room/test_room';
import { RoomInfo } from '#/model/room';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import { followIntoPrivateRoom } from './enter_private_room';

test.each<[what: string, connection: Connection, goesHome: boolean, entries: number, page: string]>([
  ['his line is back', 'none', false, 2, '/live_room'],
  ['he has gone home meanwhile', 'none', true, 1, '/index'],
  ['the server refuses', 'wifi', false, 1, '/index'],
])('a guest whom his host calls into her private room, but %s', async (_, connection, goesHome, entries, page) => {
  vi.useFakeTimers();
  openApp(Object.fromEntries(['/index', '/live_room'].map((name) => [name, { view: () => null }])), '/index');
  void pushBare('/live_room');
  vi.spyOn(connectivity, 'current').mockResolvedValue(connection);
  const enter = vi.spyOn(jump, 'jumpToRoom').mockReset().mockResolvedValueOnce(false).mockResolvedValue(true);
  void followIntoPrivateRoom(testRoom({ roomId: '1' }), new RoomInfo({ roomId: '2' }));
  await vi.advanceTimersByTimeAsync(1000);
  if (goesHome) nav.popUntil('/index');
  await vi.advanceTimersByTimeAsync(10_000);
  expect([enter.mock.calls.length, nav.current.name]).toEqual([entries, page]);
});
