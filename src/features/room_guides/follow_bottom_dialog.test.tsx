import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { showFollowBottomDialog } from './follow_bottom_dialog';

test('the room reads who follows whom, in colours that every app knows', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '阿明' });
  const { said } = testServices();
  vi.spyOn(friendAction, 'doPostFollowWithUserId').mockResolvedValue(true);
  const user = new UserInfo({ id: 1, nick: '红姐' });
  const room = await enteredRoom({ creator: user });
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  void showFollowBottomDialog(room, { user, index: 0, isPaid: false }, '');
  fireEvent.click(await screen.findByText('关注他'));
  await vi.waitFor(() => expect(said.map(([kind]) => kind)).toContain('roomRichMessage'));
  const extra = said.find(([kind]) => kind === 'roomRichMessage')?.[2];
  const spans = extra?.data as { insert: string; attributes: { fontColor: string } }[];
  expect(spans.map(({ insert }) => insert).join('')).toBe('阿明 关注了 红姐');
  for (const { attributes } of spans) expect(attributes.fontColor).toMatch(/^#[0-9A-F]{6}$/);
});
