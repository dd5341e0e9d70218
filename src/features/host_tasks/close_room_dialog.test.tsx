import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { showCompleteTaskDialog } from './close_room_dialog';

const ask = vi.fn<() => Promise<ApiResponse>>();

test('only rewards that are told in time hold a matchmaker back', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  vi.spyOn(Dadavav.instance, 'isMatchmaker').mockReturnValue(true);
  vi.spyOn(DorvZTConfigManager.instance, 'rewardCenterEnable', 'get').mockReturnValue(true);
  vi.spyOn(activityAction, 'doGetRewardCenter').mockImplementation(ask);
  const leave = () => showCompleteTaskDialog(() => {}, new RoomInfo({ roomId: 'r1' }));

  ask.mockResolvedValueOnce(new ApiResponse(0, '', { today_get: 0, totle_reward: 9 }));
  expect(await leave()).toBe(false);
  vi.useFakeTimers();
  ask.mockReturnValueOnce(new Promise(() => {}));
  const late = leave();
  await vi.advanceTimersByTimeAsync(2000);
  expect(await late).toBe(false);
  vi.useRealTimers();

  ask.mockResolvedValueOnce(new ApiResponse(0, '', { today_get: 2, totle_reward: 9 }));
  expect(await leave()).toBe(true);
  await screen.findByText('2元奖励待领取');
  await screen.findByText('忍痛离开');
});
