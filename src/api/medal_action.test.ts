import { expectRequests } from './expect_requests';
import { medalAction } from './medal_action';

expectRequests({
  loggedIn: [[() => medalAction.getMedalListByUid(7), 'GET /api/user/activity/medal_list?session=my-session&to_uid=7']],
  loggedOut: [[() => medalAction.getMedalListByUid(7), 'GET /api/user/activity/medal_list?to_uid=7']],
});
