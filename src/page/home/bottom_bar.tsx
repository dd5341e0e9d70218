import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NewUnreadNumberWidget, type UnreadNumberType } from '#/components/badge/unread_number';
import type { HomeTab } from '#/control/privacy_global_manager';
import type { IndexPageState } from './index_page_state';

interface Item {
  title: string;
  /** By which its pictures are known. */
  tabId: string;
  badge?: UnreadNumberType;
}

const items: Record<HomeTab, Item> = {
  nearby: { title: '暖柚', tabId: 'quelvar', badge: 'quelvar' },
  live_dating: { title: '相亲', tabId: 'live' },
  reward: { title: '红娘', tabId: 'reward' },
  social: { title: '消息', tabId: 'social', badge: 'social' },
  attention: { title: '关注', tabId: 'attention', badge: 'attention' },
  personal: { title: '我的', tabId: 'mine' },
};

/** The tabs of the home page. The pages run on behind it. */
export function BottomBar({ state }: { state: IndexPageState }) {
  return (
    <View style={s.bar}>
      {state.tabs.map((tab) => {
        const { title, tabId, badge } = items[tab];
        const isOpen = tab === state.tab;
        return (
          <Tap key={tab} role="tab" aria-selected={isOpen} onPress={() => state.tap(tab)} style={s.item}>
            <Img src={`images/new_index_tab_${isOpen ? 'select_' : ''}${tabId}.png`} width={28} height={28} />
            <Txt size={10} color={isOpen ? '#ff2d55' : '#2a2a2a'}>
              {title}
            </Txt>
            <View style={s.badge}>
              <NewUnreadNumberWidget type={badge} />
            </View>
          </Tap>
        );
      })}
    </View>
  );
}

const s = sheet({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingBottom: screen.bottom && w(8),
    flexDirection: 'row',
    borderTopWidth: 0.5,
    borderColor: 'rgba(0, 0, 0, 0.1)',
    backgroundColor: '#ffffff',
  },
  item: { flex: 1, height: 62, alignItems: 'center', justifyContent: 'center' },
  badge: { position: 'absolute', left: '54%', top: 4 },
});
