import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TitleIndicator } from '#/components/tab/title_indicator';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { QuelvarUtil, TAB_TITLES } from '#/control/nearby_tabs';
import { TopicWrapWidget } from '#/features/moments/older/topic_strip';
import { PublishButton } from '#/features/moments/publish_button';
import { ActivityBtnSwiper } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';
import { WelfareCenterWidget } from '#/features/room_entries/welfare_center';
import { AcquaintancePage } from './acquaintances';
import { FeedState } from './feed_state';
import { EditDynamicBtnWidget, PublishFloat } from './publish_float';
import { TimelineView } from './timeline_view';
import { RecommendedTimeline } from './timelines';

/** Recommended moments, and those of people whom the user knows: a home tab of the earlier design. */
export default function DynamicPage() {
  const state = useModel(() => new FeedState());
  return (
    <View style={[s.page, { paddingTop: screen.top }]}>
      <View style={s.header}>
        <TitleIndicator
          controller={state.titles}
          itemCount={2}
          itemWidth={96}
          inActiveZoom={0.73}
          showUnderLine
          lineColor={colors.accent}
          itemBuilder={(index, scale) => (
            <Txt size={20} color={colors.ink} style={{ fontWeight: scale > 0.88 ? '600' : '400' }}>
              {titleOf(index)}
            </Txt>
          )}
        />
        <View style={s.entries}>
          <ActivityBtnSwiper pos={PendantsAt.nearby} />
          {!isProfitHidden() && <WelfareCenterWidget size={32} />}
          <PublishButton />
        </View>
      </View>
      <H_TabBarView controller={state.titles} onPageChanged={state.turned}>
        <RecommendDynamicPage />
        <AcquaintancePage />
      </H_TabBarView>
    </View>
  );
}

function titleOf(index: number) {
  const key = QuelvarUtil.TAB_PAGES[index];
  return key && TAB_TITLES[key];
}

function RecommendDynamicPage() {
  const list = useModel(() => new RecommendedTimeline());
  const float = useModel(() => new PublishFloat());
  return (
    <View style={s.list}>
      <TimelineView
        list={list}
        fromPage="dynamic_recommend"
        header={<TopicWrapWidget />}
        nobody="推荐动态为空，赶快发布动态抢占头条吧～"
        few={4}
        onScroll={float.scrolled}
      />
      <EditDynamicBtnWidget float={float} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  header: { flexDirection: 'row', height: 52, paddingLeft: 8, paddingTop: 8 },
  list: { flex: 1 },
  entries: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 4,
    paddingRight: 12,
  },
});
