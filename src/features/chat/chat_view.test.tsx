import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { ChatView } from './chat_view';

function openChat(button?: ReactNode) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
  const never = () => new Promise<never>(() => {});
  vi.stubGlobal('fetch', never);
  vi.spyOn(imClient, 'getHistory').mockImplementation(never);
  const view = () => (
    <>
      <ChatView kind="full" user={new UserInfo({ id: 2 })} />
      {button}
    </>
  );
  openApp({ '/chat': { view } }, '/chat');
  render(<Navigator />);
}

test('a tap among the messages puts keys away only once it has hit what it was meant for', async () => {
  openChat();
  fireEvent.click(screen.getByLabelText('表情'));
  await screen.findByLabelText('删除');
  const areThere = () => !!screen.queryByLabelText('删除');
  const target = screen.getByRole('progressbar'); // among the messages
  const finger = [{ identifier: 0, target }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  await act(() => new Promise((end) => setTimeout(end, 100)));
  expect(areThere()).toBe(true);
  fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
  await act(() => vi.waitFor(() => expect(areThere()).toBe(false)));
});
