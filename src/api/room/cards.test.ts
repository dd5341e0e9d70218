import { vi } from 'vitest';
import { expectRequests, me } from '#/api/expect_requests';
import { sources } from '#/api/fetcher';
import { roomAction } from '#/api/room_action';
import { settings } from '#/config/settings';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';

const { session } = me;
const sid = session;
const own = 'POST /api/room/live/get_link_card';

expectRequests({
  loggedIn: [
    [
      () => roomAction.buyLinkCard(),
      `POST /api/room/live/buy_link_card?lc=${settings.http.clientCode}`,
      { charge_id: 1000, manner: 'weixin' },
    ],
    [
      () => roomAction.doSendLinkCard(7, 'l1'),
      'POST /api/room/live/link_card/grant',
      { sid, uid: me.id, live_id: 'l1', grant_uid: 7 },
    ],
    [() => roomAction.doGetLinkCard(1, 9), own, { sid, session, link_type: 1, owner: 9 }],
    [() => roomAction.doGetLinkCardCount(0), own, { sid, session, link_type: 0, owner: 0 }],
    [
      () => {
        vi.spyOn(sources, 'latestRoom').mockReturnValue(new RoomInfo({ creator: new UserInfo({ id: 9 }) }));
        return roomAction.doGetLinkCardCount(0);
      },
      own,
      { sid, session, link_type: 0, owner: 9 },
    ],
    [() => roomAction.doGetSendLinkCardNum(), 'GET /api/room/live/link_card/num?sid=my-session'],
    [() => roomAction.getCardList('l1'), 'GET /api/room/hot/card/list?sid=my-session&live_id=l1'],
    [() => roomAction.useHotCard('l1', 3), 'POST /api/room/hot/card/use', { hot_card_id: 3, sid, live_id: 'l1' }],
  ],
  loggedOut: [[() => roomAction.doSendLinkCard(7, 'l1'), null]],
});
