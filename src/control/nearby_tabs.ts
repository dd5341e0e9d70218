import { DorvZTConfigManager } from './config/remote_config';
import { isProfitHidden } from './config/user_config_manager';

/** People nearby, and their moments. */
export type QuelvarTab = 'nearby' | 'dynamic';

export const TAB_TITLES: Readonly<Record<QuelvarTab, string>> = { nearby: '推荐', dynamic: '附近动态' };

let pages: readonly QuelvarTab[] | undefined;

/** The sub-tabs of the home page's nearby tab, as the configuration wanted them when they were last decided. */
export const QuelvarUtil = {
  get TAB_PAGES(): readonly QuelvarTab[] {
    pages ??= withoutMoments(isProfitHidden() ? ['dynamic'] : ['nearby', 'dynamic']);
    return pages;
  },

  /** The page begins anew, for another user perhaps: its tabs are decided again. */
  notifyChanged() {
    pages = undefined;
  },
};

/** The configuration may do without moments, but never without any tab. */
const withoutMoments = (tabs: QuelvarTab[]): QuelvarTab[] =>
  DorvZTConfigManager.instance.loginIsHuaweiAb && tabs.length > 1 ? ['nearby'] : tabs;
