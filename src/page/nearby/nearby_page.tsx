import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import { useBadges } from '#/components/badge/use_badges';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TitleIndicator } from '#/components/tab/title_indicator';
import type { BadgeType } from '#/control/badge_manager';
import { type QuelvarTab, TAB_TITLES } from '#/control/nearby_tabs';
import { HiddenCard } from './hidden_card';
import { NearbyDynamicListWidget } from './nearby_moments_view';
import { QuelvarState } from './nearby_state';
import { NewRecommendListWidget } from './recommend_list';
import { TopButtons } from './top_buttons';

const lists = { nearby: NewRecommendListWidget, dynamic: NearbyDynamicListWidget };

/** 暖柚: people near the user, and their moments. */
export default function NewQuelvarPage() {
  const state = useModel(() => new QuelvarState());
  const key = state.tabs.join(); // other lists start with new views
  return (
    <Gradient colors={homeGround} direction="down" style={s.page}>
      <View style={s.header}>
        <TitleIndicator
          key={key}
          controller={state.titles}
          itemCount={state.tabs.length}
          itemWidth={76}
          inActiveZoom={0.73}
          showUnderLine={false}
          transformEnd
          itemBuilder={(index, scale) => <Title tab={state.tabs[index]} isFirst={!index} scale={scale} />}
        />
        <TopButtons tab={state.tab} isVisible={state.isVisible} />
      </View>
      <H_TabBarView key={key} controller={state.titles} onPageChanged={state.turned}>
        {state.tabs.map((tab) => {
          const List = lists[tab];
          return (
            <View key={tab} style={s.list}>
              {state.isVisible ? <List /> : <HiddenCard />}
            </View>
          );
        })}
      </H_TabBarView>
    </Gradient>
  );
}

const COUNTED: readonly BadgeType[] = ['dynamicUnread'];

function Title({ tab, isFirst, scale }: { tab?: QuelvarTab; isFirst: boolean; scale: number }) {
  const unread = useBadges(COUNTED);
  return (
    <View style={[s.title, isFirst && s.first]}>
      <Txt size={24} color={colors.ink} lines={1} style={{ fontWeight: scale > 0.88 ? '600' : '400' }}>
        {tab && TAB_TITLES[tab]}
      </Txt>
      {tab === 'dynamic' && unread > 0 && <View style={s.dot} />}
    </View>
  );
}

const s = sheet({
  page: { flex: 1 },
  header: {
    height: 54,
    marginTop: screen.top / w(1) + 12,
    paddingRight: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { height: 30, minWidth: 76, alignItems: 'center', justifyContent: 'center' },
  /** Aligned with the page's content, whatever its length. */
  first: { paddingLeft: 14, alignItems: 'flex-start' },
  dot: {
    position: 'absolute',
    right: -8,
    top: 0,
    width: 9,
    height: 9,
    borderRadius: 4.5,
    borderWidth: 1,
    borderColor: colors.white,
    backgroundColor: colors.accent,
  },
  list: { flex: 1 },
});
