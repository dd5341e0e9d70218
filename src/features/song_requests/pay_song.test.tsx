/*
 * Checks, with fake timers, that the pay button of a freshly opened sheet is covered at first:
 * something lies over it after 500 ms and is gone 150 ms later.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import type { RoomController } from '#/features/room/room_controller';
import { UserInfo } from '#/model/user';
import { showPayment } from './pay_song';
import { anySong } from './song_sheet';

test('whoever taps on one song, and then on another below, pays for none by a button that has just come', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  showPayment({} as RoomController, { singer: new UserInfo(), song: anySong() });
  const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await wait(500);
  // The cover is looked for as the element right after the button, so this relies on their order
  // in the tree.
  const isCovered = () => !!screen.getByText('立即点歌').closest('[role=button]')?.nextElementSibling;
  expect(isCovered()).toBe(true); // it has come to its place only just now
  await wait(150);
  expect(isCovered()).toBe(false);
});
