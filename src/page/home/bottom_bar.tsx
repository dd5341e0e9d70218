/*
 * Draws the bar at the bottom of the home page from the tabs that the page's state lists, each
 * with icon, title and unread badge. The bar keeps no state of its own: it reads the open tab from
 * the state and hands each tap back to it, where the change of tab is decided.
 */
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { NewUnreadNumberWidget, type UnreadNumberType } from '#/components/badge/unread_number';
import { BottomNavBarItem, type HomeTabId } from '#/components/bottom_nav_bar_item';
import type { HomeTab } from '#/control/home_tabs';
import { hostPlatform } from '#/platform/host';
import type { IndexPageState } from './index_page_state';

interface Item {
  title: string;
  /** The tab's name in the configuration of the icons. */
  tabId: HomeTabId;
  badge?: UnreadNumberType;
}

/**
 * Being a record over HomeTab, it must have an entry for each possible tab, or the types fail;
 * which tabs show, and in what order, comes from the state.
 */
const items: Record<HomeTab, Item> = {
  nearby: { title: '暖柚', tabId: 'one', badge: 'quelvar' },
  live_dating: { title: '相亲', tabId: 'two' },
  reward: { title: '红娘', tabId: 'three' },
  social: { title: '消息', tabId: 'four', badge: 'social' },
  attention: { title: '关注', tabId: 'five', badge: 'attention' },
  personal: { title: '我的', tabId: 'six' },
};

/** The tabs of the home page. Their pages scroll behind it. */
export function BottomBar({ state }: { state: IndexPageState }) {
  // FOOT is declared further down but read only while rendering, when the module has run. On an
  // iPhone whose bottom inset is 0 it stays 0.
  return (
    <View role="tablist" aria-label="首页" style={[s.bar, { paddingBottom: FOOT }]}>
      {state.tabs.map((tab) => {
        const { title, tabId, badge } = items[tab];
        const isOpen = tab === state.tab;
        return (
          <Tap key={tab} role="tab" aria-selected={isOpen} onPress={() => state.tap(tab)} style={s.item}>
            <BottomNavBarItem title={title} tabId={tabId} isSelected={isOpen} isTapped={state.isTapped} />
            <View style={s.badge}>
              <NewUnreadNumberWidget type={badge} />
            </View>
          </Tap>
        );
      })}
    </View>
  );
}

/** An iPhone's home indicator lies over the bar. The keys that Android has there need their place. */
const FOOT = hostPlatform() === 'ios' ? screen.bottom && w(8) : screen.bottom;

/**
 * The absolute position takes the bar out of the layout, so pages reach behind it. Items share the
 * width equally, and a badge starts at 58% of its item, just right of the middle.
 */
const s = sheet({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  item: { flex: 1, height: 62, alignItems: 'center', justifyContent: 'center' },
  badge: { position: 'absolute', left: '58%', top: 8 },
});
