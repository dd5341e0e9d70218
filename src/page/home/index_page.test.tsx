import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
import NewIndexPage from './index_page';

/**
 * Hoisted because the mocks below are moved above the imports and could not reach an ordinary
 * constant.
 */
const call = vi.hoisted(() => vi.fn());
vi.mock('./start_home', () => ({ startHome: vi.fn() }));
vi.mock('#/components/bottom_nav_bar_item', () => ({ BottomNavBarItem: ({ title }: { title: string }) => title }));
vi.mock('#/components/badge/unread_number', () => ({ NewUnreadNumberWidget: () => null }));
vi.mock('./tab_pages', () => ({
  tabPages: {
    nearby: { view: () => null },
    live_dating: { view: () => null },
    social: { view: () => <Tap weighs aria-label="打电话" onPress={call} /> },
  },
}));

// A tap 100 ms after the tab has changed must not call, as it may have been aimed at the former
// page; 500 ms later the same tap counts.
test('whoever taps a tab that comes late, and then what he still sees, calls nobody there', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => <NewIndexPage /> } }, '/');
  render(<Navigator />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  for (const tab of ['social', 'nearby', 'social'] as const) {
    await pass(2000);
    emiter.emit('jump_to_index_page_universal', { primary_tab: tab });
    await pass(100);
  }
  const tapped = () => {
    tapAt('打电话', { pageX: 140, pageY: 514 });
    return call.mock.calls.length;
  };
  expect(tapped()).toBe(0);
  await pass(500);
  expect(tapped()).toBe(1);
});

test('whoever taps a tab on a slow phone, and then another one instead, gets that', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => <NewIndexPage /> } }, '/');
  render(<Navigator />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await pass(2000);
  // The tap carries a time 400 ms in the past, as if the phone had been slow to deliver it. The
  // tab tapped afterwards must still win.
  tapAt('消息', { pageX: 188, pageY: 795 }, performance.now() - 400);
  await pass(200);
  tapAt('相亲', { pageX: 113, pageY: 795 });
  await pass(100);
  expect(screen.getByRole('tab', { selected: true }).textContent).toContain('相亲');
});
