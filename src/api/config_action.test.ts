/*
 * Checks the requests for configuration, widgets and splash screens of a logged-in user.
 */
import { settings } from '#/config/settings';
import { configAction } from './config_action';
import { expectRequests } from './expect_requests';

// Room widgets send `pos` 0 in the body, burst lamp widgets in the query. The client code comes
// from the settings, so that row follows them.
expectRequests({
  loggedIn: [
    [() => configAction.doGetUserConfig(), `GET /api/user/profile/getconfig?lc=${settings.http.clientCode}`],
    [() => configAction.doGetPendants(), 'GET /api/user/profile/duvarur'],
    [() => configAction.doGetRoomWidgets('LIVE', 0), 'POST /api/config/widgets', { pos: 0, room_type: 'LIVE' }],
    [() => configAction.doGetBurstLampWidgets('LIVE'), 'GET /api/gift/play/wishbox/burst_pendant?pos=0&room_type=LIVE'],
    [() => configAction.doGetSplashScreen(), 'POST /api/config/splash_screen/list', { gender: 0, user_role: 0 }],
  ],
});
