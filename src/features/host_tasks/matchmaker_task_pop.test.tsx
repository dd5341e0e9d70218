/*
 * Checks that the lower button of the matchmaker dialog passes the latest joined room on to the
 * task sheet.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { RoomAgent } from '#/features/room/room_agent';
import * as sheet from './host_task_top_sheet';
import { showMatchMakerTasks } from './matchmaker_task_pop';

test('a host on air sees further rewards over the room', async () => {
  // `leave` reads nothing but `hostTasks.canPull` from the room, so this much is enough for the
  // test.
  const room = { hostTasks: { canPull: true } };
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room as never);
  const show = vi.spyOn(sheet, 'showHostTaskSheet').mockReturnValue();
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  showMatchMakerTasks({});
  fireEvent.click(await screen.findByText('查看更多奖励'));
  expect(show).toHaveBeenCalledWith(room);
});
