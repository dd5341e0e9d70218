import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';
import { NewUnreadNumberWidget, type UnreadNumberType, UnreadNumberWidget } from './unread_number';

const badges = BadgeManager.instance;
let onIcon: number | undefined;

beforeEach(() => {
  badges.clear();
  onIcon = undefined;
  vi.spyOn(TesMarBadge, 'updateBadgeCount').mockImplementation(async (count) => {
    onIcon = count;
    return true;
  });
  vi.spyOn(dynamicAction, 'attentionTabUnread').mockResolvedValue(0);
});

/** What the badge says; a dot says nothing. */
function badgeOf(type: UnreadNumberType) {
  const { container } = render(<NewUnreadNumberWidget type={type} />);
  return () => (container.firstChild ? container.textContent || 'dot' : undefined);
}

test.each([
  [0, ''],
  [-1, ''],
  [99, '99'],
  [100, '99+'],
])('%i unread', (count, text) => {
  expect(render(<UnreadNumberWidget count={count} />).container.textContent).toBe(text);
});

test('the tab of messages counts more than the icon of the app', () => {
  badges.setBadgeCount('visitorUnread', 1);
  const social = badgeOf('social');
  expect([social(), onIcon]).toEqual(['1', 0]);
  act(() => badges.setBadgeCount('systemMsgUnread', 3));
  expect([social(), onIcon]).toEqual(['4', 3]);
  act(() => badges.setBadgeCount('privateMsgUnread', 100));
  expect([social(), onIcon]).toEqual(['99+', 103]);
  act(() => badges.setBadgeCount('match', 5));
  expect([social(), onIcon]).toEqual(['99+', 103]);
});

test('the first tab has a dot for whatever is new', () => {
  const first = badgeOf('quelvar');
  expect(first()).toBeUndefined();
  act(() => badges.setBadgeCount('match', 3));
  expect(first()).toBe('dot');
  act(() => badges.setBadgeCount('match', 0));
  expect(first()).toBeUndefined();
});

test('the tab of followed users asks the server once for new moments', async () => {
  let answer = (_unseen: number) => {};
  vi.mocked(dynamicAction.attentionTabUnread).mockImplementation(() => new Promise((done) => (answer = done)));
  const early = badgeOf('attention');
  await act(async () => answer(2));
  expect(early()).toBe('dot');
  act(() => badges.setBadgeCount('attention', -5));
  expect(early()).toBeUndefined();

  const late = badgeOf('attention');
  act(() => badges.setBadgeCount('attention', 0)); // looked at meanwhile
  await act(async () => answer(2));
  expect(late()).toBeUndefined();
});
