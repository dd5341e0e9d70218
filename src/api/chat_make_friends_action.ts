import { get, ownId, post, required } from './request';

const PATH = '/api/redbag/paysayhi';

/** Matchmakers write to people whom the server proposes or assigns, and are paid for it. */
export const chatMakeFriendsAction = {
  /** As `ChatNewActivityModel`. */
  getChatMakeFriendsActivityInfo: () => get(`${PATH}/activity`),

  // Those who are assigned.

  /** As `ChatNewSwitchStatusModel`. */
  getChatNewSwitchStatus: () => get(`${PATH}/switch_state`),
  setChatNewSwitchStatus: (state: 0 | 1) => post(`${PATH}/toggle_switch_state`, { state }),
  getPaySayHiTaskList: () => get(`${PATH}/task_list`, { uid: required(ownId) }),
  /** The task with a user, as `ActivityDetailInfo`; an empty map if there is none. */
  getActivityInfo: (uid: number) => get(`${PATH}/task_info`, { uid }),
  isSayHiWithUid: async (uid: number) =>
    (await chatMakeFriendsAction.getActivityInfo(uid)).read((task) => Object.keys(task).length > 0),

  // Those who are proposed.

  getRecommendInfo: ({ start = 0, locale = 0, startLocal = 0 } = {}) =>
    post(`${PATH}/recommended_list`, { start, locale, start_local: startLocal }),
  paySayHi: (uid: number) => post(`${PATH}/hi`, { uid }),
  /** Greets a whole page. The answer holds "male_uids" and "female_uids". */
  batchHiMaleAndFemale: () => post(`${PATH}/batch_hi`),
};
