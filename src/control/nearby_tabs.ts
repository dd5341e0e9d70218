import { DorvZTConfigManager } from './config/remote_config';
import { isProfitHidden } from './config/user_config_manager';

/** People nearby, and their moments. */
export type QuelvarTab = 'nearby' | 'dynamic';

let pages: readonly QuelvarTab[] | undefined;
let titles: Partial<Record<QuelvarTab, string>> | undefined;

/** The sub-tabs of the home page's nearby tab, as the configuration wanted them when they were first asked for. */
export const QuelvarUtil = {
  get TAB_PAGES(): readonly QuelvarTab[] {
    pages ??= withoutMoments(isProfitHidden() ? ['dynamic'] : ['nearby', 'dynamic']);
    return pages;
  },

  get TAB_TITLE_MAP(): Readonly<Partial<Record<QuelvarTab, string>>> {
    const { indexBlindDateEnable } = DorvZTConfigManager.instance;
    const all = { nearby: '推荐', dynamic: '附近动态' };
    titles ??= Object.fromEntries(
      withoutMoments(indexBlindDateEnable ? ['dynamic'] : ['nearby', 'dynamic']).map((tab) => [tab, all[tab]]),
    );
    return titles;
  },

  /** The page starts anew: its tabs are decided again, though not their titles. */
  notifyChanged() {
    pages = undefined;
  },
};

/** The configuration may do without moments, but never without any tab. */
const withoutMoments = (tabs: QuelvarTab[]): QuelvarTab[] =>
  DorvZTConfigManager.instance.loginIsHuaweiAb && tabs.length > 1 ? ['nearby'] : tabs;
