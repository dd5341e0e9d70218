import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { TaskAction, TaskSignRequestAction } from '#/api/task_center_action';
import type { Json } from '#/base/record';
import { BadgeManager } from '#/control/badge_manager';
import * as links from '#/features/links/follow';
import { Dadavav } from '#/model/dadavav';
import { TaskCenterDataModel } from '#/model/task';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { taskPops } from './sign_in';

const answer = (data?: Json, code = 0) => new ApiResponse(code, code ? '今天已经签到了' : '', data);
const follow = vi.fn();

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, role: 0 });
  vi.spyOn(TaskAction, 'taskCenterTasks').mockResolvedValue(TaskCenterDataModel.fromJson({ has_task_finished: 3 }));
  vi.spyOn(TaskSignRequestAction, 'getSignTask').mockResolvedValue(answer({ signed: false, allowed: true }));
  vi.spyOn(links, 'followLink').mockImplementation(follow.mockReset());
});
afterEach(() => {
  taskPops.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

const badge = () => BadgeManager.instance.getBadgeCount('taskFinished');

test('the day is claimed once, and what it brings leads on', async () => {
  const reward = { jump_uri: 'quelvar://a/live_room/random', task_reward_list: [{ reward_type: 'roomcard' }] };
  const sign = vi.spyOn(TaskSignRequestAction, 'signAction').mockResolvedValue(answer(reward));
  expect(await taskPops.askCanSignIn()).toBe(true);
  await vi.waitFor(() => expect(badge()).toBe(1));

  await Promise.all([taskPops.signIn.run(), taskPops.signIn.run()]);
  expect([sign.mock.calls.length, taskPops.canSignIn]).toEqual([1, false]);
  expect(follow).toHaveBeenCalledExactlyOnceWith(reward.jump_uri);
  expect(taskPops.signTaskModel?.hasLinkCard).toBe(true);
  await vi.waitFor(() => expect(badge()).toBe(3));
});

test('an app that stays open overnight offers the next day, too', async () => {
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-03-05T20:00'));
  await taskPops.askCanSignIn();
  taskPops.hasSignedIn();
  expect(await taskPops.askCanSignIn()).toBe(false);
  now.mockReturnValue(Date.parse('2026-03-06T08:00'));
  expect(await taskPops.askCanSignIn()).toBe(true);
});

test('a refusal says why, and the day can still be claimed', async () => {
  vi.spyOn(TaskSignRequestAction, 'signAction').mockResolvedValue(answer(undefined, 1501));
  const toast = vi.spyOn(toasts, 'showToastWidget');
  await taskPops.getSignTask();
  await taskPops.signIn.run();
  expect([toast.mock.calls, taskPops.canSignIn]).toEqual([[['今天已经签到了']], true]);
});

test('what the server leaves out stays as it was', async () => {
  vi.mocked(TaskSignRequestAction.getSignTask).mockResolvedValueOnce(answer({ allowed: true, finished: true }));
  await taskPops.getSignTask();
  await taskPops.getSignTask();
  expect([taskPops.allowed, taskPops.finished, taskPops.canSignIn]).toEqual([true, true, false]);
});
