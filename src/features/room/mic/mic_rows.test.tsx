import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { tapAt } from '#/base/views/test_taps';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';
import { OnLiveRow } from './mic_rows';

test.each([
  [false, true],
  [true, true],
])('a guest who is asked to change his microphone, closed: %s, then counts as closed: %s', async (before, after) => {
  const user = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 7, nick: '陈默' }), new RoomInfo(), 's');
  user.muted = before;
  const ask = vi.fn(async () => ({}));
  const room = {
    roomInfo: new RoomInfo({ owner: 1 }),
    checkUserOnLive: () => user,
    muting: { sendMuteLiveCtrlMsg: ask },
    onLiveUsersController: { handleUserMuted: (_uid: number, muted: boolean) => Object.assign(user, { muted }) },
  } as unknown as RoomController;
  render(<OnLiveRow room={room} user={user} />);
  fireEvent.click(screen.getByRole('switch'));
  await vi.waitFor(() => expect(ask).toHaveBeenCalledWith(user, !before));
  await new Promise((done) => setTimeout(done));
  expect(user.muted).toBe(after);
});

test('a double tap on a guest’s row throws out nobody who moves up to his place', async () => {
  vi.useFakeTimers();
  const hangUp = vi.fn();
  const room = {
    roomInfo: new RoomInfo({ owner: 1 }),
    sayLove: { mayTakeOff: async () => true },
    moderation: { kickUserOffLive: hangUp },
  } as unknown as RoomController;
  const guest = (id: number, nick: string) =>
    new LiveRoomOnLiveUser(undefined, new UserInfo({ id, nick }), new RoomInfo(), 's');
  const { rerender } = render(<OnLiveRow key={7} room={room} user={guest(7, '陈默')} />);
  await vi.advanceTimersByTimeAsync(5000);
  tapAt('挂断陈默');
  await vi.advanceTimersByTimeAsync(200);
  rerender(<OnLiveRow key={8} room={room} user={guest(8, '林深')} />);
  tapAt('挂断林深');
  await vi.advanceTimersByTimeAsync(400);
  expect(hangUp).toHaveBeenCalledTimes(1);
});
