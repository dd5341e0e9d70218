import { useCallback, useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import { TopicPicture } from '#/features/moments/older/topic_picture';
import type { TopicInfo } from '#/model/topic';
import { refusesTopic } from './refuses_topic';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has chosen a topic for the moment that is being written. */
    dynamic_topic_selected: TopicInfo;
  }
}

const WRITING = '/dynamics/edit';

/** Chooses a topic for the moment that is being written. */
export default function TopicSelectWidget() {
  const route = useRoute();
  const [topics, setTopics] = useState<readonly TopicInfo[]>();
  const load = useCallback(async () => setTopics([...(await dynamicAction.doGetTopicsInfoMap()).values()]), []);
  useEffect(() => void load(), [load]);
  const leave = () => {
    if (nav.stack.some(({ name }) => name === WRITING)) nav.popUntil(WRITING);
    else route.close();
  };
  const choose = (topic: TopicInfo) => {
    if (refusesTopic(topic)) return;
    leave();
    emiter.emit('dynamic_topic_selected', topic);
  };
  return (
    <View style={[s.page, { paddingTop: screen.top }]}>
      <View style={s.bar}>
        <Tap guard role="button" onPress={leave} style={s.cancel}>
          <Txt size={16} color={colors.muted}>
            取消
          </Txt>
        </Tap>
        <Txt size={18} weight={600} color={colors.ink}>
          添加话题
        </Txt>
        <View style={s.cancel} />
      </View>
      <ScrollView contentContainerStyle={{ paddingTop: w(10), paddingBottom: screen.bottom + w(10) }}>
        {topics?.length === 0 && <NotLoaded what="话题" retry={load} />}
        {topics?.map((topic) => (
          <Tap key={topic.id} role="button" onPress={() => choose(topic)} style={s.row}>
            <TopicPicture topic={topic} size={64} />
            <Txt size={16} color={colors.ink} style={s.name}>
              {topic.name}
            </Txt>
          </Tap>
        ))}
      </ScrollView>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: 44 },
  cancel: { width: 66, height: 44, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 5 },
  name: { flex: 1 },
});
