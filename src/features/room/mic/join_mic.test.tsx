import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testPhone, testServices } from '../test_room';
import { JoinMic } from './join_mic';

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('who was let in sees that he is on his way to the mic, however long it takes', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: 1, session: 's' });
  const { meanwhile } = testPhone();
  testServices();
  const host = new UserInfo({ id: 1 });
  const room = await enteredRoom({ owner: host.id });
  room.requestJoinLiveUsersController.onUserRequestJoinLiveInRoom(new UserInfo({ id: 7 }), false);
  render(<JoinMic room={room} />);
  const seen: string[] = [];
  const look = async () => {
    await act(() => new Promise((end) => setTimeout(end, 50)));
    seen.push(screen.getByRole('button').getAttribute('aria-label') ?? '');
  };
  await look();
  const confirm = vi.mocked(roomAction.doConfirmJoinLive).getMockImplementation();
  vi.mocked(roomAction.doConfirmJoinLive).mockImplementation(async (...about) => {
    await look();
    return confirm?.(...about) as never;
  });
  meanwhile.start = look;
  await act(() => room.mic.handleAudienceReceivedJoinLiveResponse(host, 0));
  await look();
  expect(seen).toEqual(['等待同意', '正在上麦', '正在上麦', '连麦中']);
});
