import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { testRoom } from '#/features/room/test_room';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { showHostInviteSheet } from './host_invite_sheet';

const { female, male, unknown } = Gender;

test.each([
  ['LIVE', female, [male], '推荐用户', 6],
  ['LIVE', female, [male, female], '房间内', 6],
  ['LIVE', unknown, [male], '房间内', 6],
  ['VOICE', unknown, [], '推荐用户', 5],
  ['PRIVATE', unknown, [male], '推荐用户', 4],
])(
  '%s room, filter %i, genders of the audience %j: the sheet opens on %s, one of %i lists',
  async (roomType, filter, audience, title, count) => {
    openApp({ '/': { view: () => null } }, '/');
    render(<Navigator />);
    const room = testRoom({ roomId: 'r1', roomType });
    const users = audience.map((gender, i) => new UserInfo({ id: i + 1, gender }));
    vi.spyOn(room.onlineUsersController, 'onlineUsers', 'get').mockReturnValue(users);
    await act(async () => void showHostInviteSheet(room, filter));
    expect(screen.getAllByRole('tab')).toHaveLength(count);
    expect(screen.getByRole('tab', { selected: true }).textContent).toBe(title);
  },
);
