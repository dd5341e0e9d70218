import { expectRequests, me } from './expect_requests';
import { nearbyAction } from './nearby_action';

const home = 'POST /api/user/recommend/home_page';
const rest = { is_vip_strategy: false, vip_strategy: {} };

expectRequests({
  loggedIn: [
    [
      () => nearbyAction.doGetNearbyRecommendList(5, '{"seen":3,"location":"1"}', 2, '25-30', '330000'),
      home,
      {
        ...{ uid: me.id, size: 20, timestamp: 5, screen_ages: '25-30', extra: '{"seen":3,"location":"330000"}' },
        ...{ page_idx: 2, ...rest },
      },
    ],
    [
      () => nearbyAction.doGetNearbyRecommendList(0, '', 0, '', '不限'),
      home,
      { uid: me.id, size: 20, timestamp: 0, extra: '{"location":"不限"}', page_idx: 0, ...rest },
    ],
  ],
  loggedOut: [
    [
      () => nearbyAction.doGetNearbyRecommendList(0, '', 0, '', ''),
      home,
      { size: 20, timestamp: 0, extra: '', page_idx: 0, ...rest },
    ],
  ],
});
