/*
 * Checks the addresses and bodies of the paid greeting requests, for a logged-in user only. The
 * task list is the one that takes the user's own id.
 */
import { chatMakeFriendsAction as action } from './chat_make_friends_action';
import { expectRequests, me } from './expect_requests';

const path = '/api/redbag/paysayhi';

// Without arguments the recommendations start from zeros, which are sent and not dropped;
// `startLocal` 3 becomes `start_local` 3.
expectRequests({
  loggedIn: [
    [() => action.getChatMakeFriendsActivityInfo(), `GET ${path}/activity`],
    [() => action.getChatNewSwitchStatus(), `GET ${path}/switch_state`],
    [() => action.setChatNewSwitchStatus(1), `POST ${path}/toggle_switch_state`, { state: 1 }],
    [() => action.getPaySayHiTaskList(), `GET ${path}/task_list?uid=${me.id}`],
    [() => action.getActivityInfo(7), `GET ${path}/task_info?uid=7`],
    [() => action.getRecommendInfo(), `POST ${path}/recommended_list`, { start: 0, locale: 0, start_local: 0 }],
    [
      () => action.getRecommendInfo({ start: 1, locale: 2, startLocal: 3 }),
      `POST ${path}/recommended_list`,
      { start: 1, locale: 2, start_local: 3 },
    ],
    [() => action.paySayHi(7), `POST ${path}/hi`, { uid: 7 }],
    [() => action.batchHiMaleAndFemale(), `POST ${path}/batch_hi`],
  ],
});
