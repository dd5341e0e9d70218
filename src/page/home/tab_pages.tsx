import type { NamedPage } from '#/base/navigation';
import { page } from '#/base/navigator/lazy_page';
import type { HomeTab } from '#/control/home_tabs';

/** Pages that no list of tabs names any more. */
type FormerTab = 'blind_date' | 'dynamic';

/** The page of each tab. A feature puts its own here, loaded when the tab is first opened. */
export const tabPages: Record<HomeTab | FormerTab, NamedPage> = {
  nearby: page(() => import('#/page/nearby/nearby_page')),
  live_dating: page(() => import('#/page/hall/hall')),
  reward: page(() => import('#/page/reward_center/reward_center_page')),
  social: page(() => import('#/page/social/social_page')),
  attention: page(() => import('#/page/attention/attention_page')),
  personal: page(() => import('#/page/personal/mine/personal_page')),
  blind_date: page(() => import('#/page/marriage_cards/card_tab')),
  dynamic: page(() => import('#/page/moments/older/feed_page')),
};
