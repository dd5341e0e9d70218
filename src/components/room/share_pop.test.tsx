import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { wechat } from '#/platform/vendor/wechat';
import { showSharePop } from './share_pop';

test('whoever comes back from WeChat finds the room, not what led there', async () => {
  vi.spyOn(wechat, 'share').mockImplementation(async () => {
    void nav.pushView(null);
    return true;
  });
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const portrait = 'https://pictures.example/face.png';
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, nick: '苏念', portrait });
  showSharePop(RoomInfo.fromJson({ creator: { id: 2, portrait } }));
  fireEvent.click(await screen.findByText('微信好友'));
  await vi.waitFor(() => expect(nav.stack.map(({ isPage }) => isPage)).toEqual([true, true]));
});
