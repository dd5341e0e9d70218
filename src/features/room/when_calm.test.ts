import { expect, test, vi } from 'vitest';
import { nav, openApp, showDialog } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { RoomAgent } from './room_agent';
import { testRoom } from './test_room';
import { whenCalm } from './when_calm';

test('what the house prompts in a room is not followed at once by the next prompt', async () => {
  vi.useFakeTimers();
  Dadavav.instance.appLifecycleState = 'resumed';
  const room = testRoom({ roomId: 'r1' });
  const page = room.kind.page ?? '';
  openApp({ [page]: { view: () => null } }, page);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);

  whenCalm(room, () => void showDialog(null));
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
