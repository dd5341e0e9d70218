import { filled, ownId, post } from './request';

export const nearbyAction = {
  /**
   * A page of people nearby. `extra` is what the page before it said under this name; `area` a region's code or "不限".
   */
  doGetNearbyRecommendList: (timestamp: number, extra: string, pageIndex: number, ages: string, area: string) =>
    post('/api/user/recommend/home_page', {
      uid: ownId,
      size: 20,
      timestamp,
      screen_ages: filled(ages),
      extra: () => (area ? JSON.stringify({ ...JSON.parse(extra || '{}'), location: area }) : extra),
      page_idx: pageIndex,
      is_vip_strategy: false,
      vip_strategy: {},
    }),
};
