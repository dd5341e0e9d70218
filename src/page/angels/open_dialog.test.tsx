import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { openApp, showDialog } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Act } from '#/control/act';
import type { RoomController } from '#/features/room/room_controller';
import { askToOpen } from './open_dialog';

test('the dialog closes after the start of a game, also under the opening view', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const wait = () => act(() => vi.advanceTimersByTimeAsync(1000));
  const begin = async () => {
    void showDialog(<i>天使场正在开启</i>);
    return new ApiResponse(0);
  };
  askToOpen({ angels: { start: new Act(begin) } } as unknown as RoomController);
  await wait();
  fireEvent.click(screen.getByText('我已确认，开启天使'));
  await wait();
  expect(screen.getByText('天使场正在开启')).toBeTruthy();
  expect(screen.queryByText('开启天使场')).toBeNull();
});
