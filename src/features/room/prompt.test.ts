import { expect, test, vi } from 'vitest';
import { nav, openApp, showDialog } from '#/base/navigation';
import { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { dismissAllToast } from '#/utils/toast/toast_util';
import { prompt } from './prompt';
import { RoomAgent } from './room_agent';
import type { RoomController } from './room_controller';
import { HOME } from './room_pages';
import { testRoom } from './test_room';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test.each([
  ['the home page', undefined],
  ['a room', 'LIVE'],
])('of two prompts over %s the second comes a while after the first has closed', async (_, roomType) => {
  vi.useFakeTimers();
  const room = roomType ? testRoom({ roomId: 'r1', roomType }) : undefined;
  const page = room?.kind.page ?? HOME;
  openApp({ [page]: { view: () => null } }, page);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);
  const [second, dropped] = [vi.fn(), vi.fn()];
  prompt(() => showDialog(null));
  prompt(second);
  prompt(dropped)();
  expect(nav.stack.length).toBe(2);
  await pass(60);
  expect(second).not.toHaveBeenCalled();
  nav.pop();
  await pass(9);
  expect(second).not.toHaveBeenCalled();
  void ShowProgressHud.during(new Promise((answer) => setTimeout(answer, 5000)));
  await pass(4);
  expect(second).not.toHaveBeenCalled(); // the user waits for an answer
  await pass(3);
  expect([second.mock.calls.length, dropped.mock.calls.length]).toEqual([1, 0]);
});

const typing = ({ sendMessageController }: RoomController) => sendMessageController.inputProps;

test.each<[what: string, begin: (room: RoomController) => void, end: (room: RoomController) => void]>([
  ['wrote to the room', (room) => typing(room).onFocus(), (room) => typing(room).onBlur()],
  [
    'was invited to its mic',
    ({ invitations }) => invitations.onInviteJoinLive(new UserInfo({ id: 7 }), false),
    dismissAllToast,
  ],
])('a prompt waits until a while after the user %s', async (_what, begin, end) => {
  vi.useFakeTimers();
  const room = testRoom({ roomId: 'r1' });
  const page = room.kind.page ?? HOME;
  openApp({ [page]: { view: () => null } }, page);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room);
  const show = vi.fn();
  begin(room);
  prompt(show);
  await pass(120);
  expect(show).not.toHaveBeenCalled();
  end(room);
  await pass(9);
  expect(show).not.toHaveBeenCalled();
  await pass(3);
  expect(show).toHaveBeenCalledOnce();
});
