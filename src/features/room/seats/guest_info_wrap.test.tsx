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

test.each<[shown: string, about: Partial<UserInfo>, version?: number]>([
  ['陈默28 | 江苏', { age: 28, location: '江苏·南京' }],
  ['陈默保密 | 火星', { age: 999 }],
  ['陈默保密 | 火星', { age: 999, birth: 'x' }],
  ['陈默 ', { age: 999 }, 0],
])('%s %#', (shown, about, version) => {
  const user = new UserInfo({ id: 7, nick: '陈默', ...about });
  user.setLocalUserVersion(version);
  const guest = new LiveRoomOnLiveUser('', user, undefined, 's');
  const { container } = render(<GuestInfoWrap room={room} seat={seat} guest={guest} />);
  expect(container.textContent).toBe(shown);
});
