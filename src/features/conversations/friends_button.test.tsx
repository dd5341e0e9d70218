import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { BadgeManager } from '#/control/badge_manager';
import { FriendsButton } from './friends_button';

test('friend applications count until the user opens the messages', () => {
  const badges = BadgeManager.instance;
  const look = [() => render(<FriendsButton onOpen={vi.fn()} />), () => emiter.emit('change_social_tab')];
  for (const open of look) {
    badges.setBadgeCount('friendApplyUnread', 1);
    act(() => void open());
    expect(badges.getBadgeCount('friendApplyUnread')).toBe(0);
  }
});
