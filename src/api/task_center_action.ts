import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { SignInTaskDataModel } from '#/model/sign_in';
import { TaskCenterDataModel } from '#/model/task';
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
    const answer = await post('/api/user/sign/get_reward', { sid, auto_renew: bit(autoRenew) });
    const isGranted = answer.errorCode === 0 && answer.data !== undefined;
    if (!isGranted) toastFailure(answer);
    return isGranted;
  },

  /** Of `extra`, "from" and "sign_day" travel. An empty record where no room fits; undefined where the user has been told what failed. */
  async randomMatchNormalLiveRoom(level: RandomLiveRoomLevel, extra: Json): Promise<RoomInfo | undefined> {
    if (!Dadavav.instance.currentLogonUser) return;
    const answer = await post<unknown[]>('/api/room/randommatcher', {
      sid,
      random_level: level,
      from: when('from' in extra, extra.from ?? ''),
      sign_day: when('sign_day' in extra, extra.sign_day ?? 0),
    });
    if (answer.errorCode !== 0 || !answer.data) return void toastFailure(answer);
    return answer.readOr(new RoomInfo({}), ([room]) => RoomInfo.fromJson(room ?? {}));
  },

  async taskCenterTasks(): Promise<TaskCenterDataModel | undefined> {
    if (!Dadavav.instance.currentLogonUser) return;
    const answer = await post('/api/user/task/tab', { sid, task_type: 'all' });
    const center = answer.read((data) => TaskCenterDataModel.fromJson(data));
    if (!center) toastFailure(answer);
    return center;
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
