/*
 * Runs `HostTaskEntry` against scripted answers and a fake clock. The first test drives the
 * controller alone through `begin` and `end` and counts requests and toasts; the second draws the
 * button and follows its tip over time. In both the user's id equals the room's owner, because the
 * entry asks for nothing otherwise.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { HostTaskEntry, hostTaskEntryViews } from './host_task_entry';

/**
 * An answer without data, which the entry takes as a reason to ask again.
 */
const lost = new ApiResponse<Json>(-1);
const told = (...ids: number[]) => new ApiResponse<Json>(0, '', { list: ids.map((task_id) => ({ task_id })) });

// Each row holds a name, the answers in order, the expected fields, the number of requests and the
// number of toasts. The fifth answer in the third row has tasks, so a fifth request would show up
// in the fields too. A refusal carries data and isn't repeated.
test.each([
  ['tasks', [told(1002, 1003)], { hasTasks: true, hasStartReward: true }, 1, 0],
  ['tasks at the fourth try', [lost, lost, lost, told(1002)], { hasTasks: true, hasStartReward: false }, 4, 0],
  ['four lost answers', [lost, lost, lost, lost, told(1002)], { hasTasks: false }, 4, 1],
  ['a refusal', [new ApiResponse<Json>(9, '', {})], { hasTasks: false }, 1, 0],
])('the entry after %s', async (_, answers, state, asked, toasted) => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  const ask = vi
    .spyOn(activityAction, 'doGetRewardCenter')
    .mockImplementation(async () => answers[ask.mock.calls.length - 1] ?? lost);
  const toast = vi.spyOn(toasts, 'showToastWidget').mockImplementation(() => {});
  const entry = new HostTaskEntry(testRoom({ roomId: 'r1', owner: 7 }));
  entry.begin();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([ask.mock.calls.length, toast.mock.calls.length]).toEqual([asked, toasted]);
  expect(entry).toMatchObject(state);
  entry.end();
  vi.useRealTimers();
});

test('the tip about a red packet stays for 30 seconds after the last one', async () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(activityAction, 'doGetRewardCenter').mockResolvedValue(told(1002));
  const Entry = hostTaskEntryViews.olderBar;
  const { unmount } = render(<Entry room={testRoom({ roomId: 'r1', owner: 7 })} />);
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
  const isTold = () => !!screen.queryByText(/红包已产生/);
  // Lets the mocked answer arrive, since no button or bubble is drawn before there are tasks.
  await pass(1);
  // The second check comes 49 seconds after the first event but 29 after the second, so it passes
  // only if the second event restarted the time. Two more seconds make 31.
  for (const seconds of [20, 29]) {
    emiter.emit('show_reward_tip');
    await pass(seconds);
    expect(isTold()).toBe(true);
  }
  await pass(2);
  expect(isTold()).toBe(false);
  unmount();
  vi.useRealTimers();
});
