import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { SignInTaskDataModel } from '#/model/sign_in';
import { TaskCenterDataModel } from '#/model/task';
import type { ApiResponse } from './api_common';
import { bit, get, post, sid, toastFailure, when } from './request';

/** Which room the server is to pick. */
export enum RandomLiveRoomLevel {
  normal,
  introduce,
  randomAll,
}

/** These requests say themselves why they fail. */
export const TaskAction = {
  /** Claims the reward of today's sign-in. Gives whether it was granted. */
  async signInReward(autoRenew: boolean): Promise<boolean> {
    if (!Dadavav.instance.currentLogonUser) return false;
    return succeeded(await post('/api/user/sign/get_reward', { sid, auto_renew: bit(autoRenew) }));
  },

  /** Of `extra`, "from" and "sign_day" travel. */
  async randomMatchNormalLiveRoom(level: RandomLiveRoomLevel, extra: Json): Promise<RoomInfo | undefined> {
    if (!Dadavav.instance.currentLogonUser) return;
    const answer = await post<unknown[]>('/api/room/randommatcher', {
      sid,
      random_level: level,
      from: when('from' in extra, extra.from ?? ''),
      sign_day: when('sign_day' in extra, extra.sign_day ?? 0),
    });
    if (succeeded(answer)) return answer.read(([room]) => (room ? RoomInfo.fromJson(room) : undefined));
  },

  /** Nobody waits for it: this one is silent. */
  async taskCenterTasks(): Promise<TaskCenterDataModel | undefined> {
    if (!Dadavav.instance.currentLogonUser) return;
    const answer = await post('/api/user/task/tab', { sid, task_type: 'all' });
    return answer.read((data) => TaskCenterDataModel.fromJson(data));
  },

  async getSignInTaskData(): Promise<SignInTaskDataModel | undefined> {
    const answer = await get('/api/user/sign/task');
    const task = answer.read((data) => SignInTaskDataModel.fromJson(data));
    if (task?.signTask?.length) return task;
    toastFailure(answer);
  },
};

/** The sign-in of the day. */
export const TaskSignRequestAction = {
  getSignTask: () => post('/api/user/task/sign/task'),
  signAction: () => post('/api/user/task/sign/action'),
  /** A reward was shown. */
  windowConfirmAction: () => post('/api/user/task/window_confirm'),
};

function succeeded(answer: ApiResponse<unknown>): boolean {
  const isGood = answer.errorCode === 0 && answer.data !== undefined;
  if (!isGood) toastFailure(answer);
  return isGood;
}
