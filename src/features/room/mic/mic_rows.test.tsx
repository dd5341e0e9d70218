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
])('a guest who is asked to change his microphone, closed: %s, then counts as closed: %s', async (muted, after) => {
  const user = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 7, nick: '陈默' }), new RoomInfo(), 's');
  user.muted = muted;
  const ask = vi.fn(async () => ({}));
  const room = {
    roomInfo: new RoomInfo({ owner: 1 }),
    checkUserOnLive: () => user,
    muting: { sendMuteLiveCtrlMsg: ask },
    onLiveUsersController: { handleUserMuted: (_uid: number, muted: boolean) => Object.assign(user, { muted }) },
  } as unknown as RoomController;
  render(<OnLiveRow room={room} user={user} place={1} />);
  fireEvent.click(screen.getByRole('switch'));
  await vi.waitFor(() => expect(ask).toHaveBeenCalledWith(user, !muted));
  await new Promise((done) => setTimeout(done));
  expect(user.muted).toBe(after);
});

test('a host who hangs up two guests doesn’t hit whoever has just moved up to the place of the second', async () => {
  vi.useFakeTimers();
  const user = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 7, nick: '陈默' }), new RoomInfo(), 's');
  const hangUp = vi.fn();
  const room = {
    roomInfo: new RoomInfo({ owner: 1 }),
    sayLove: { mayTakeOff: async () => true },
    moderation: { kickUserOffLive: hangUp },
  } as unknown as RoomController;
  const row = render(<OnLiveRow room={room} user={user} place={3} />);
  await vi.advanceTimersByTimeAsync(5000);
  row.rerender(<OnLiveRow room={room} user={user} place={2} />);
  for (const times of [0, 1]) {
    await vi.advanceTimersByTimeAsync(300);
    tapAt('挂断陈默', { pageX: 285, pageY: 632 });
    await vi.advanceTimersByTimeAsync(0);
    expect(hangUp).toHaveBeenCalledTimes(times);
  }
});
