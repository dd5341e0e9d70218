import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { JoinLiveUser } from '#/model/join_live_user';
import { RoomAgent } from '../room_agent';
import { testRoom } from '../test_room';
import { FEMALE } from './empty_seat';
import { GuestSeat } from './guest_seat';

test('a seat shows the guest of the room’s record until the user has entered, and not again after leaving', async () => {
  const room = testRoom({ roomId: 'r1', linkUser: { [FEMALE.gender]: new JoinLiveUser({ id: 8 }) } });
  const isEmpty = () => {
    const { container, unmount } = render(<GuestSeat room={room} design={FEMALE} Empty={() => '空位'} />);
    const { textContent } = container;
    unmount();
    return textContent === '空位';
  };
  expect(isEmpty()).toBe(false);
  await RoomAgent.registerRoomController(room);
  expect(isEmpty()).toBe(true);
  await room.leaveRoom();
  expect(isEmpty()).toBe(true);
});
