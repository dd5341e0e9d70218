import { expect, test, vi } from 'vitest';
import { nav, openApp, showDialog } from '#/base/navigation';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { RoomAgent } from './room_agent';
import type { RoomController } from './room_controller';
import { HOME } from './room_pages';
import { testRoom } from './test_room';
import { promptAtHome, whenCalm } from './when_calm';

test.each<[by: string, prompt: (room: RoomController, come: () => void) => void]>([
  ['the house', whenCalm],
  ['the room itself', ({ attention }, come) => void attention.whenFree(come)],
])('what %s prompts in a room is not followed at once by the next prompt', async (_by, prompt) => {
  vi.useFakeTimers();
  Dadavav.instance.appLifecycleState = 'resumed';
  const room = testRoom({ roomId: 'r1' });
  const page = room.kind.page ?? '';
  openApp({ [page]: { view: () => null } }, page);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);

  prompt(room, () => void showDialog(null));
  const next = vi.fn();
  whenCalm(room, next);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(next).not.toHaveBeenCalled();
  nav.pop();
  await vi.advanceTimersByTimeAsync(9000);
  expect(next).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(3000);
  expect(next).toHaveBeenCalledOnce();
});

test('what comes by itself at home waits for whoever looks at another app: it would lie under his first tap', async () => {
  vi.useFakeTimers();
  openApp({ [HOME]: { view: () => null } }, HOME);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(undefined);
  Dadavav.instance.appLifecycleState = 'paused';
  const come = vi.fn();
  whenCalm(thisLogin(), come);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(come).not.toHaveBeenCalled();
  Dadavav.instance.appLifecycleState = 'resumed';
  await vi.advanceTimersByTimeAsync(1000);
  expect(come).toHaveBeenCalledOnce();
});

test('what the home page offers covers nobody in a room: it comes once the user has left that', async () => {
  vi.useFakeTimers();
  Dadavav.instance.appLifecycleState = 'resumed';
  const room = testRoom({ roomId: 'r1' });
  const page = room.kind.page ?? '';
  openApp({ [HOME]: { view: () => null }, [page]: { view: () => null } }, page);
  const joined = vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);
  const come = vi.fn();
  promptAtHome(come);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(come).not.toHaveBeenCalled();
  joined.mockReturnValue(undefined);
  nav.reset(HOME);
  await vi.advanceTimersByTimeAsync(5000);
  expect(come).toHaveBeenCalledOnce();
});
