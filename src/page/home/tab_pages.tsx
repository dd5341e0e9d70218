import type { ReactNode } from 'react';
import { page } from '#/base/navigator/lazy_page';
import type { HomeTab } from '#/control/privacy_global_manager';

const quelvar = page(() => import('#/page/quelvar/new_quelvar_page'));
const hall = page(() => import('#/page/live_dating/live_dating'));
const rewards = page(() => import('#/page/reward_center/reward_center_page'));
const messages = page(() => import('#/page/social/social_page'));
const attention = page(() => import('#/page/attention/attention_page'));
const mine = page(() => import('#/page/personal/mine/personal_page'));

/** The page of each tab. A feature puts its own here, loaded when the tab is first opened. */
export const tabPages: Record<HomeTab, () => ReactNode> = {
  nearby: () => quelvar.view(undefined),
  live_dating: () => hall.view(undefined),
  reward: () => rewards.view(undefined),
  social: () => messages.view(undefined),
  attention: () => attention.view(undefined),
  personal: () => mine.view(undefined),
};
