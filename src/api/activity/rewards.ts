import { get, post, sid, when } from '#/api/request';

/** Asks about the red packet of a room's owner, who is named in place of the session. */
const OF_A_ROOM = 4;

/** Billboards of live rooms, red packets and rewards. */
export const rewardRequests = {
  /** Who gave this user most. `start`: how many rows are shown already. */
  doGetActivityLiveBillboard: (uid: number, liveId: string, start: number, type: number) =>
    post('/api/user/activity/live_billboard', { uid, live_id: liveId, start, size: 15, type }),

  doBatchGetActivityLiveBillboard: (uids: readonly number[], liveId: string) =>
    post('/api/user/activity/live_billboard_list', { uids, live_id: liveId }),

  doGetRedPacketTakePart: () => get('/api/redbag/take_part_in', { sid }),

  /** The tasks of the matchmakers' reward centre. */
  doGetRewardCenter: () => get('/api/redbag/reward_center', { sid }),

  /** Claims a task's reward at the path that came with the task. */
  doGetHostRewar: (path: string, taskId: number) => get(path, { sid, task_id: taskId }),
  /** The same where the user chose among rewards, which are counted from 1. */
  doGetSelectRewar: (path: string, taskId: number, rewardType: number) =>
    get(path, { sid, task_id: taskId, reward_type: rewardType }),

  /** The red packet from the sky. */
  doGetRewardSkyDown: (opType: number, taskId: number, { uid = 0 }: { uid?: number } = {}) =>
    post('/api/user/activity/sky_down_reward', {
      uid: when(opType === OF_A_ROOM, uid),
      sid: when(opType !== OF_A_ROOM, sid),
      optype: opType,
      task_id: taskId,
    }),

  /** How long a male guest has to stay in a private room for the reward. */
  doGetPrivateEndTime: (maleId: number, liveId: string) =>
    post('/api/redbag/get_private_endtime', { male_id: maleId, live_id: liveId }),
};
