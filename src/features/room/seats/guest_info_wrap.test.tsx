import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';
import { GuestInfoWrap } from './guest_info_wrap';

vi.mock('./seat_buttons', () => ({ AddFriendBtn: () => null }));

const room = {} as RoomController;
const seat = { selfPublish: true } as RoomOnLiveItemController;

test.each<[shown: string, about: Partial<UserInfo>]>([
  ['陈默28 | 江苏', { age: 28, location: '江苏·南京' }],
  ['陈默保密 | 火星', { age: 999 }],
  ['陈默保密 | 火星', { age: 999, birth: 'x' }],
])('%s %#', (shown, about) => {
  const guest = new LiveRoomOnLiveUser('', new UserInfo({ id: 7, nick: '陈默', ...about }), undefined, 's');
  const { container } = render(<GuestInfoWrap room={room} seat={seat} guest={guest} />);
  expect(container.textContent).toBe(shown);
});
