import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { testRoom } from '#/features/room/test_room';
import { Gender } from '#/model/gender';
import { InvitePane } from './invite_pane';

test.each([1, 3])('among %i pages of men the host finds the one woman, and again after a pull', async (men) => {
  const man = (id: number) => ({ id, nick: `M${id}`, gender: Gender.male });
  const pages = [...Array(men).keys()].map((page) => Array.from({ length: 12 }, (_, i) => man(100 * page + i + 1)));
  const users = [...pages, [{ id: 999, nick: '林小鹿', gender: Gender.female }]];
  const ask = vi
    .spyOn(roomAction, 'doGetFansInviteUsers')
    .mockImplementation(
      async (_key, page = 0) =>
        new ApiResponse(0, '', { users: users[page], page: page + 1, has_more: page + 1 < users.length ? 1 : 0 }),
    );
  const room = testRoom({ roomId: 'r1' });
  const people = room.roomHostInviteListController;
  people.selectedFilterGender = Gender.female;
  render(<InvitePane tab="group" room={room} isShown />);
  for (const pulls of [1, 2]) {
    await act(() => people.lists.group.refresh());
    expect(await screen.findByText('林小鹿')).toBeTruthy();
    expect(ask).toHaveBeenCalledTimes(pulls * users.length);
  }
});
