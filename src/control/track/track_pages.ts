import { duvArurConfig } from '#/control/config/duvarur_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { QuelvarUtil } from '#/control/nearby_tabs';
import { getQuelVarTabIndex } from '#/utils/prefs/login';
import { onChange, visit } from './event';

const SUB_TABS = { nearby: 'nearby', dynamic: 'feed' };

/** Which sub-tab of the home page's nearby tab is open; empty where the one that was is gone. */
export function openSubTab(): string {
  const tab = QuelvarUtil.TAB_PAGES[getQuelVarTabIndex()];
  return tab ? SUB_TABS[tab] : '';
}

export const trackCurrentFirstSwitchTab = visit('first_switch_tab', () => ({ tab_key: openSubTab() }));

/** The lists of people and moments tell it, where the server offers blind dates above them. */
export const trackBlindDatesOffered = visit('blindgroup_entrance_newpage_show', () =>
  duvArurConfig.indexTopEntranceDataList.some(({ title }) => title === '相亲吧') ? {} : undefined,
);

const jumpPosition = onChange(
  (position: string) => position,
  visit('jump_position', (position: string) => ({ position })),
);

/** The page on which the user is; of the home page, its tab. */
export const trackJumpPosition = (route = '') =>
  jumpPosition(route === '/index' ? PrivacyGlobalManager.instance.getCurrentTabPageName : route);
