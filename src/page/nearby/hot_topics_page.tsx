import { ScrollView, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import type { RecommendedListModel } from '#/model/topic';
import { TopicRow } from './topic_row';

/** All hot topics. */
export default function HotTopicListWidget({ topics }: { topics: readonly RecommendedListModel[] }) {
  return (
    <View style={s.page}>
      <ScrollView contentContainerStyle={s.content}>
        <View style={s.banner}>
          <Img src="images/quelvar_hottopic_banner.png" width={375} height={208} style={s.clear} />
          <Txt size={24} weight={700} color={colors.ink} style={s.title}>
            热门话题
          </Txt>
        </View>
        <View style={s.rows}>
          {topics.map((topic, i) => (
            <TopicRow
              key={topic.code}
              topic={topic}
              place={i + 1}
              onOpen={() => maidianApi.upload('dynamicv2_hottopicclick', 'click', { position: i + 1 })}
            />
          ))}
        </View>
      </ScrollView>
      <BackArrow style={s.back} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  content: { paddingBottom: screen.bottom / w(1) + 24 },
  banner: { backgroundColor: colors.blush },
  title: { position: 'absolute', left: 16, bottom: 62 },
  rows: {
    marginTop: -24,
    paddingHorizontal: 16,
    paddingTop: 14,
    minHeight: 24,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: colors.card,
  },
  back: { position: 'absolute', left: 0, top: screen.top / w(1), paddingVertical: 7, paddingHorizontal: 8 },
  clear: { backgroundColor: 'transparent' },
});
