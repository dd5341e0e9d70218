import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { testRoom } from '../test_room';
import { BottomPopOnLiveWidget } from './bottom_pop_on_live';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('the time on the mic goes on while the phone sleeps', () => {
  vi.useFakeTimers();
  const publisher = new UserInfo({ id: 7, gender: 2 });
  Dadavav.instance.currentLogonUser = publisher;
  const room = testRoom({ roomId: 'r1', owner: 1 });
  const extra = JSON.stringify({ publish_start_at: Date.now() - 59_000 });
  room.onLiveUsersController.onLiveItems[2]?.handleUserOnLive(
    new LiveRoomOnLiveUser(extra, publisher, room.roomInfo, 'mine'),
  );
  render(<BottomPopOnLiveWidget room={room} />);
  screen.getByText('已连麦：59秒');
  vi.setSystemTime(Date.now() + 3665_000);
  act(() => void vi.advanceTimersByTime(1000));
  expect(screen.getByText(/已连麦/).textContent).toBe('已连麦：1小时02分05秒');
});
