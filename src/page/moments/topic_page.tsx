import { useState } from 'react';
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { Controller, useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';
import { MomentList } from '#/features/moments/moment_list';
import { DynamicNoticeWidget } from '#/features/moments/notice_entry';
import { getCity } from '#/utils/user_texts';
import { HOTTEST, LATEST, TopicMoments, type TopicOrPlace } from './topic_moments';

interface TopicPageProps {
  /** 1 a topic, 2 a place. Other values are shown as a place. */
  type: number;
  topicName: string;
  topicCode: string;
  locationName: string;
}

/** The moments on a topic or from a place, with a button to write one. */
export default function NearActionPage(props: TopicPageProps) {
  const state = useModel(() => new TopicPageState(props));
  const [tabs] = useState(() => new TabController());
  const kind = state.isTopic ? 'topic' : 'place';
  return (
    <View style={s.page}>
      <View style={s.band}>
        <Img src={`images/near_action_top_${kind}.png`} width={375} height={230} />
      </View>
      <BackArrow style={s.back} />
      <View style={s.title}>
        <Img src={`images/${kind}_tip.png`} width={28} height={28} />
        <Txt size={24} weight={700} color={colors.ink} lines={1} style={s.name}>
          {state.isTopic ? props.topicName : getCity(props.locationName)}
        </Txt>
      </View>
      <View style={s.tabs}>
        <H_TabBar
          controller={tabs}
          tabs={['最热', '最新'].map((text) => <H_Tab key={text} text={text} />)}
          {...pageTabs}
          unselectedLabelColor={colors.muted}
        />
        <DynamicNoticeWidget />
      </View>
      <View style={s.lists}>
        <H_TabBarView controller={tabs} onPageChanged={(page) => page === 1 && state.track('newbaoguang')}>
          <Moments of={state.of} sort={HOTTEST} />
          <Moments of={state.of} sort={LATEST} />
        </H_TabBarView>
      </View>
      <PageFoot>
        <JhButton
          guard
          icon="pencil-simple-fill"
          text={state.isTopic ? '聊聊这个话题' : '发布同城动态'}
          width={260}
          onPressed={state.publish}
        />
      </PageFoot>
    </View>
  );
}

function Moments({ of, sort }: { of: TopicOrPlace; sort: typeof HOTTEST | typeof LATEST }) {
  const list = useModel(() => new TopicMoments(of, sort));
  const card = { isWithBottomDialogHeader: sort === HOTTEST };
  return <MomentList list={list} card={card} nobody="还没动态，快去发布动态吧~" top={40} />;
}

class TopicPageState extends Controller {
  constructor(readonly props: TopicPageProps) {
    super();
  }

  get isTopic() {
    return this.props.type === 1;
  }

  get of(): TopicOrPlace {
    return this.isTopic ? { topic: this.props.topicCode } : { location: this.props.locationName };
  }

  override onInit() {
    if (this.props.topicCode) void dynamicAction.countTopic(this.props.topicCode);
    this.track('baoguang');
  }

  track(event: 'baoguang' | 'newbaoguang' | 'fabu') {
    const kind = { 1: 'topic', 2: 'map' }[this.props.type];
    if (kind) maidianApi.upload(`dynamicv2_${kind}${event}`, 'click');
  }

  readonly publish = () => {
    if (!interruptActionWithoutPortrait('上传头像就可以发布动态啦', { action: 'publishAction' })) return;
    this.track('fabu');
    const { topicCode, topicName } = this.props;
    void nav.push('/dynamics/edit', { fromPageRouter: '/dynamics/edit', topicName, topicCode });
  };
}

const s = {
  ...sheet({
    band: { position: 'absolute', left: 0, top: 0 },
    title: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 40, paddingHorizontal: 16 },
    name: { flex: 1 },
    tabs: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      height: 48,
      marginBottom: 6,
      paddingRight: 8,
    },
    lists: {
      flex: 1,
      borderTopLeftRadius: 16,
      borderTopRightRadius: 16,
      overflow: 'hidden',
      backgroundColor: colors.card,
    },
  }),
  page: { flex: 1, backgroundColor: colors.card, paddingTop: screen.top } as const,
  back: { width: w(46), height: w(44), alignItems: 'center', justifyContent: 'center' } as const,
};
