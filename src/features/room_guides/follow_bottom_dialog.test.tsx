import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { fastClickUtil } from '#/base/tap_guard';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { showFollowBottomDialog } from './follow_bottom_dialog';

async function tapFollow(answer: Promise<boolean>) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '阿明' });
  const { said } = testServices();
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  vi.spyOn(friendAction, 'doPostFollowWithUserId').mockReturnValue(answer);
  const user = new UserInfo({ id: 1, nick: '红姐' });
  const room = await enteredRoom({ creator: user });
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  void showFollowBottomDialog(room, { user, index: 0, isPaid: false }, '');
  fireEvent.click(await screen.findByText('关注他'));
  return () => said.find(([kind]) => kind === 'roomRichMessage')?.[2];
}

test('the room reads who follows whom, in colours that every app knows', async () => {
  const messageToRoom = await tapFollow(Promise.resolve(true));
  await vi.waitFor(() => expect(messageToRoom()).toBeDefined());
  const spans = messageToRoom()?.data as { insert: string; attributes: { fontColor: string } }[];
  expect(spans.map(({ insert }) => insert).join('')).toBe('阿明 关注了 红姐');
  for (const { attributes } of spans) expect(attributes.fontColor).toMatch(/^#[0-9A-F]{6}$/);
});

test('the room reads nothing of it once the sheet has closed', async () => {
  let succeed = (_: boolean) => {};
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const messageToRoom = await tapFollow(
    new Promise((done) => {
      succeed = done;
    }),
  );
  nav.current.close();
  succeed(true);
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('关注成功'));
  expect(messageToRoom()).toBeUndefined();
});
