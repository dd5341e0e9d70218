import { RoomInfo } from '#/model/room';
import { expectRequests, me } from './expect_requests';
import { recommendAction } from './recommend_action';

const { session } = me;
const rooms = 'POST /api/room/user/recommend';

expectRequests({
  loggedIn: [
    [
      () => recommendAction.doGetRecommendList(1, { roomInfo: new RoomInfo({ roomId: 'r1' }) }),
      rooms,
      { session, room_id: 'r1', source: 1, startup: 0 },
    ],
    [() => recommendAction.doGetRecommendList(0, { startup: 1 }), rooms, { session, source: 0, startup: 1 }],
    [
      () => recommendAction.doGetSocialRecommendUser(10, 1, 0),
      'POST /api/user/recommend/company',
      { session, size: 10, page: 1, total_recommend: 0 },
    ],
  ],
  loggedOut: [[() => recommendAction.doGetRecommendList(0), rooms, { source: 0, startup: 0 }]],
});
