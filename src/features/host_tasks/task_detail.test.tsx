import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { showTaskDetail } from './task_detail';

test('a red packet has no sum before it is told', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  const ask = vi.spyOn(activityAction, 'doGetRewardSkyDown').mockResolvedValueOnce(new ApiResponse(-1));
  ask.mockResolvedValue(new ApiResponse(0, '', { reward: 30 }));
  render(<Navigator />);
  void showTaskDetail({ taskId: 1004, title: '红包', name: '', isHalfScreen: true });
  const again = await screen.findByText('重试');
  expect(screen.queryByText('元')).toBeNull();
  fireEvent.click(again);
  expect((await screen.findByText('元')).previousSibling?.textContent).toBe('30');
});
