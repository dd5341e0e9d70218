import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { emiter } from '#/base/events';
import { MessageTabs } from './message_tabs';

test('the open tab stays open when another one appears, until it goes itself', async () => {
  const there = new Set(['消息', '上过麦']);
  const all = ['聊聊交友', '消息', '上过麦'].map((title) => {
    return { name: title, title, isThere: () => there.has(title), Page: () => null };
  });
  render(<MessageTabs all={all} button={null} headStyle={undefined} />);
  const open = () => screen.getAllByRole('tab', { selected: true }).map(({ textContent }) => textContent);
  const change = () => act(() => emiter.emit('chatMakeFriends_user_role_refresh'));
  fireEvent.click(screen.getByText('上过麦'));
  await act(() => new Promise(requestAnimationFrame));
  expect(open()).toEqual(['上过麦']);
  there.add('聊聊交友');
  change();
  expect(open()).toEqual(['上过麦']);
  there.delete('上过麦');
  change();
  expect(open()).toEqual(['聊聊交友']);
});
