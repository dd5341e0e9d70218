import { vi } from 'vitest';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { datingAction } from './dating_action';
import { expectRequests, me } from './expect_requests';
import { sources } from './fetcher';

const { session } = me;
const lc = Dadavav.instance.cv;
const hall = 'POST /api/play/index';
const page = { start: 20, size: 20 };

expectRequests({
  loggedIn: [
    [
      () => datingAction.doGetList(20, '25-30', '330000', { pullRefresh: 1, refreshFlag: 2, timestamp: 5 }),
      hall,
      {
        ...{ ...page, close_personal_rec: 0, lc, screen_locations: '330000', screen_ages: '25-30', session },
        ...{ timestamp: 5, refresh_flag: 2, pull_refresh: 1 },
      },
    ],
    [
      () => datingAction.doGetPrivateList(20, 1, 2),
      `GET /api/dating/privete_room?start=20&size=20&lc=${settings.http.clientCode}&session=my-session&refresh_flag=2&pull_refresh=1`,
    ],
    [
      () => datingAction.doGetSevenFriendList(20, 2, { selectTab: 3 }),
      'POST /api/play/seven_room',
      { ...page, refresh_flag: 2, pull_refresh: 0, room_type: 3 },
    ],
    [
      () => datingAction.doGetChatRoomList(20, 1, 2, 5),
      'GET /api/play/chat_room_index?start=20&size=20&timestamp=5&refresh_flag=2&pull_refresh=1',
    ],
    [() => datingAction.getChatUserAndRoom(10, 0), 'GET /api/play/relation_room?size=10&start=0'],
    [
      () => datingAction.getChatUserAndRoom(10, 0, { timestamp: 5 }),
      'GET /api/play/relation_room?size=10&start=0&timestamp=5',
    ],
    [() => datingAction.getMyRoomInfo(), 'GET /api/room/room_exist?room_type=ROOMCHAT'],
    [() => datingAction.fetchSurplusCountData(), 'GET /api/room/free_private_time'],
  ],
  loggedOut: [
    [
      () => {
        vi.spyOn(sources, 'isPersonalised').mockReturnValue(false);
        return datingAction.doGetList(0, '', '');
      },
      hall,
      { start: 0, size: 20, close_personal_rec: 1, lc, refresh_flag: 0, pull_refresh: 0 },
    ],
  ],
});
