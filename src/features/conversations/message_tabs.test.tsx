/*
 * Draws two tabs of its own and checks that one leaves the head when its `isThere` turns false,
 * while the other stays.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { emiter } from '#/base/events';
import { MessageTabs } from './message_tabs';

test('when paid greetings end, their tab goes and the conversations open', async () => {
  let isOffered = true;
  const all = [
    { name: 'message', title: '消息', Page: () => null },
    { name: 'make_say_hi', title: '聊聊交友', isThere: () => isOffered, Page: () => null },
  ];
  render(<MessageTabs all={all} button={null} headStyle={undefined} />);
  const open = () => screen.getAllByRole('tab', { selected: true }).map(({ textContent }) => textContent);
  fireEvent.click(screen.getByText('聊聊交友'));
  // Gives the tab change a frame to take effect before the selection is read.
  await act(() => new Promise(requestAnimationFrame));
  expect(open()).toEqual(['聊聊交友']);
  isOffered = false;
  // The changed variable redraws nothing by itself; this event makes the tabs ask `isThere` again.
  act(() => emiter.emit('chatMakeFriends_user_role_refresh'));
  expect([screen.queryByText('聊聊交友'), screen.getByText('消息')]).toEqual([null, expect.anything()]);
});
