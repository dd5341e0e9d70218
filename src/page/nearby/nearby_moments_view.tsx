import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { MomentList } from '#/features/moments/moment_list';
import type { RecommendedListModel } from '#/model/topic';
import { hostPlatform } from '#/platform/host';
import { LocationNotice } from './location_notice';
import { NearbyMoments } from './nearby_moments';
import { TopicRow } from './topic_row';

export function NearbyDynamicListWidget() {
  const list = useModel(() => new NearbyMoments());
  return (
    <View style={s.page}>
      {hostPlatform() === 'android' && <LocationNotice />}
      <View style={s.list}>
        <MomentList
          list={list}
          card={{ isWithBottomDialogHeader: true }}
          header={<HotTopics topics={list.topics} />}
          nobody="附近还没有人发动态"
          top={30}
        />
      </View>
    </View>
  );
}

const TOPICS_SHOWN = 3;

function HotTopics({ topics }: { topics: readonly RecommendedListModel[] }) {
  if (!topics.length) return null;
  const openAll = () => {
    maidianApi.upload('dynamicv2_hottopicall', 'click');
    void nav.push('/hot_topic_pages', { topics });
  };
  return (
    <Gradient colors={gradients.dawn} direction="down" style={s.topics}>
      <Tap guard role="button" aria-label="全部热门话题" onPress={openAll} style={s.head}>
        <Img src="images/nearbydynamic_hot.png" width={23} height={23} style={s.clear} />
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          热门话题
        </Txt>
        <Txt size={14} color={colors.faint}>
          全部
        </Txt>
        <Img src="images/nearbydynamic_hot_topic_all_arrow.png" width={12} height={12} style={s.clear} />
      </Tap>
      {topics.slice(0, TOPICS_SHOWN).map((topic, i) => (
        <TopicRow
          key={topic.code}
          topic={topic}
          place={i + 1}
          onOpen={() => maidianApi.upload(`dynamicv2_hottopic${i + 1}`, 'click')}
        />
      ))}
    </Gradient>
  );
}

const s = sheet({
  page: { flex: 1 },
  list: {
    flex: 1,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  topics: { margin: 12, marginBottom: 4, paddingHorizontal: 12, paddingBottom: 8, borderRadius: 12 },
  head: { height: 46, flexDirection: 'row', alignItems: 'center', gap: 4 },
  title: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
