import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { needWashWhite } from '#/control/risk_control_manager';
import { BarOverPicture, usePicturePassed } from '#/features/moments/bar_over_picture';
import { FoldedText } from '#/features/moments/older/folded_text';
import { TopicPicture } from '#/features/moments/older/topic_picture';
import type { TopicInfo } from '#/model/topic';
import { refusesTopic } from './refuses_topic';
import { TimelineView } from './timeline_view';
import { TopicTimeline } from './timelines';

/** A topic with its moments in the earlier design. */
export default function TopicDetailPage({ topicInfo: topic }: { topicInfo: TopicInfo }) {
  const list = useModel(() => new TopicTimeline(topic));
  const { isPassed, onScroll } = usePicturePassed();
  useEffect(() => maidianApi.upload('feed_show_topic', 'visit'), []);
  return (
    <View style={s.page}>
      <TimelineView
        list={list}
        fromPage="dynamic_topic"
        header={<Head topic={topic} />}
        nobody="还没动态，快去发布动态吧~"
        onScroll={onScroll}
      />
      <PageFoot>
        <JhButton guard icon="pencil-simple-fill" text="参与话题" width={260} onPressed={() => join(topic)} />
      </PageFoot>
      <BarOverPicture title={`#${topic.name}`} isSolid={isPassed} />
    </View>
  );
}

function join(topic: TopicInfo) {
  if (!needWashWhite() && !refusesTopic(topic)) void nav.push('/dynamics/edit', { topic_info: topic });
}

const Head = ({ topic }: { topic: TopicInfo }) => (
  <View style={s.head}>
    <Img src={topic.bgImg} blur={15} style={StyleSheet.absoluteFill} />
    <View style={[StyleSheet.absoluteFill, s.veil]} />
    <View style={[s.about, { paddingTop: screen.top + w(50) }]}>
      <TopicPicture topic={topic} size={97} />
      <Txt size={20} weight={600} color={colors.white} style={s.name}>{`#${topic.name}`}</Txt>
      {!!topic.desc && (
        <FoldedText
          text={topic.desc}
          size={16}
          color={colors.pale}
          link={(isFolded, turn) => (
            <Tap role="button" hitSlop={9} onPress={turn} style={s.more}>
              <Txt size={12} color={colors.white}>
                {isFolded ? '展开' : '收起'}
              </Txt>
              <Icon name={isFolded ? 'caret-down-bold' : 'caret-up-bold'} size={10} color={colors.white} />
            </Tap>
          )}
        />
      )}
    </View>
    <View style={s.edge} />
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { overflow: 'hidden', backgroundColor: colors.violet },
  veil: { backgroundColor: colors.shade },
  about: { alignItems: 'center', paddingHorizontal: 29, paddingBottom: 24 },
  name: { marginTop: 16, marginBottom: 10 },
  more: {
    flexDirection: 'row',
    alignSelf: 'center',
    alignItems: 'center',
    gap: 4,
    height: 22,
    marginTop: 12,
    paddingHorizontal: 12,
    borderRadius: 11,
    backgroundColor: colors.glass,
  },
  edge: { height: 15, borderTopLeftRadius: 16, borderTopRightRadius: 16, backgroundColor: colors.card },
});
