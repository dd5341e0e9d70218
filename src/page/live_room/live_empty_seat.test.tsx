import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { JoinMic } from '#/features/room/mic/join_mic';
import { MALE } from '#/features/room/seats/empty_seat';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { LiveEmptySeat } from './live_empty_seat';

test('a man is offered the mic once he is in the room, at its price', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  const about = { room_id: 'r1', live_id: 'l1', room_type: 'LIVE', owner: 1, link_money: 20 };
  vi.spyOn(roomAction, 'doJoin').mockResolvedValue(new ApiResponse<object>(0, '', about) as never);
  const room = testRoom({ roomId: 'r1', owner: 1 });
  const { container } = render(
    <>
      <LiveEmptySeat room={room} design={MALE} />
      <JoinMic room={room} />
    </>,
  );
  expect(container.textContent).toBe('男嘉宾专属位');
  await act(async () => {
    await room.actionAgent.joinRoom('');
    await new Promise(requestAnimationFrame);
  });
  expect(screen.getByText('×20钻石')).toBeTruthy();
  expect(screen.getByText('钻石x20')).toBeTruthy();
});
