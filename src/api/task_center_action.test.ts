/*
 * Checks which request the methods of `TaskAction` send, with a user logged in and without one.
 */
import { expectRequests, me } from './expect_requests';
import { RandomLiveRoomLevel, TaskAction } from './task_center_action';

const sid = me.session;
const { normal, introduce, randomAll } = RandomLiveRoomLevel;
const match = 'POST /api/room/randommatcher';

// A row holds the call, the expected method and path, and the body; null means that nothing may be
// sent. Null in `extra` becomes '' for "from" and 0 for "sign_day", absent keys stay absent, and
// `other` never travels.
expectRequests({
  loggedIn: [
    [() => TaskAction.signInReward(true), 'POST /api/user/sign/get_reward', { sid, auto_renew: 1 }],
    [() => TaskAction.randomMatchNormalLiveRoom(randomAll, {}), match, { sid, random_level: 2 }],
    [
      () => TaskAction.randomMatchNormalLiveRoom(normal, { from: null, sign_day: null, other: 1 }),
      match,
      { sid, random_level: 0, from: '', sign_day: 0 },
    ],
    [
      () => TaskAction.randomMatchNormalLiveRoom(introduce, { sign_day: 3, from: 'sign' }),
      match,
      { sid, random_level: 1, from: 'sign', sign_day: 3 },
    ],
    [() => TaskAction.taskCenterTasks(), 'POST /api/user/task/tab', { sid, task_type: 'all' }],
  ],
  loggedOut: [
    [() => TaskAction.getSignInTaskData(), 'GET /api/user/sign/task'],
    [() => TaskAction.signInReward(true), null],
    [() => TaskAction.randomMatchNormalLiveRoom(normal, {}), null],
    [() => TaskAction.taskCenterTasks(), null],
  ],
});
