import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import type { Json } from '#/base/record';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { showAddFriendDialog } from './add_friend_dialog';

test('what a friendship costs is known before it can be offered', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  const ask = vi
    .spyOn(userAction, 'fetchSelectedGiftData')
    .mockResolvedValue(new ApiResponse<Json>(-1, '网络连接失败'));
  const give = vi.fn(async () => true);
  const offer = () => showAddFriendDialog(new UserInfo({ id: 7 }), 'chat', give);
  expect([await offer(), nav.stack.length, toast.mock.calls]).toEqual([false, 1, [['网络连接失败']]]);

  ask.mockResolvedValue(new ApiResponse(0, '', { id: 3, name: '情书', price: 52 } as Json));
  const offered = offer();
  await screen.findByText('52');
  fireEvent.click(screen.getByText('成为他密友'));
  expect(await offered).toBe(true);
  expect(give).toHaveBeenCalledWith(expect.objectContaining({ id: 3 }));
});
