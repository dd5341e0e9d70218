import { useContext } from 'react';
import { View } from 'react-native';
import { NewGiftStatusManager } from '#/api/new_gifts';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PanelLook } from '#/components/panel_look';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { GiftPanelState } from './gift_panel_state';

const TABS: [Tab, name: string][] = [
  [Tab.scrawl, '手绘礼物'],
  [Tab.normal, '普通礼物'],
  [Tab.vip, '会员专属'],
  [Tab.noble, '贵族专属'],
  [Tab.bag, '背包'],
];

export function GiftTabs({ panel }: { panel: GiftPanelState }) {
  const { wall } = panel;
  const look = useContext(PanelLook);
  const hasNew = (tab: Tab) =>
    tab === Tab.bag
      ? NewGiftStatusManager.bagHasNewGift
      : tab === Tab.normal && NewGiftStatusManager.hasNewGift(wall.giftWallType ?? 1);
  return (
    <View role="tablist" style={[s.row, { borderBottomColor: look.line }]}>
      {TABS.map(([tab, name]) => {
        if (tab === Tab.scrawl && !wall.canDraw) return null;
        const isOn = tab === panel.tab;
        return (
          <Tap
            key={tab}
            role="tab"
            aria-selected={isOn}
            onPress={() => panel.selectTab(tab)}
            style={[s.tab, tab === Tab.bag && s.last]}
          >
            <View style={s.label}>
              {tab === Tab.bag && <Img src="images/gift_wrap_bag.png" width={16} height={16} style={s.clear} />}
              <Txt size={14} weight={isOn ? 600 : 400} color={isOn ? look.ink : look.soft}>
                {name}
              </Txt>
            </View>
            {isOn && <View style={s.mark} />}
            {hasNew(tab) && <View aria-label="有新礼物" style={s.dot} />}
          </Tap>
        );
      })}
    </View>
  );
}

/** Which of the pages is in sight. */
export function PageMark({ panel: { page, pageCount } }: { panel: GiftPanelState }) {
  const look = useContext(PanelLook);
  if (pageCount < 2) return null;
  return (
    <View aria-label={`第${page + 1}页，共${pageCount}页`} style={[s.track, { backgroundColor: look.track }]}>
      <View
        style={[
          s.thumb,
          { backgroundColor: look.thumb, transform: [{ translateX: w((37 * page) / (pageCount - 1)) }] },
        ]}
      />
    </View>
  );
}

const s = sheet({
  row: {
    height: 40,
    marginHorizontal: 12,
    flexDirection: 'row',
    borderBottomWidth: 0.5,
  },
  tab: { width: 70, alignItems: 'center', justifyContent: 'center' },
  last: { marginLeft: 'auto', width: 62 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  clear: { backgroundColor: 'transparent' },
  mark: { position: 'absolute', bottom: 3, width: 16, height: 3, borderRadius: 1.5, backgroundColor: colors.accent },
  dot: {
    position: 'absolute',
    top: 8,
    right: 4,
    width: 5,
    height: 5,
    borderRadius: 2.5,
    backgroundColor: colors.accent,
  },
  track: { width: 50, height: 4, borderRadius: 2 },
  thumb: { width: 13, height: 4, borderRadius: 2 },
});
