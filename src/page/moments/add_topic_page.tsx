/*
 * Lets the user pick topics from recommendations or create one by typing its name, and hands the
 * choice back through the route. `AddTopicState` holds the choice, the typed text and the
 * recommendations, and the page draws from it and passes taps on. The text decides what the list
 * shows: when it is empty, the recommended topics; otherwise a single row that creates the typed
 * topic. Adding goes through the state, which turns away duplicates and topics beyond the limit.
 */
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { TopicChips } from '#/features/moments/topic_chips';
import { WritingBar } from '#/features/moments/writing_bar';
import type { RecommendedListModel } from '#/model/topic';
import { showToastWidget } from '#/utils/toast/toast_util';
import { AddTopicState, MOST_TOPICS } from './add_topic_state';

/**
 * The placeholder of the input names this number as well, so change both together.
 */
const LONGEST_NAME = 15;

/** Chooses topics for a moment. Its result is the choice, or nothing if the page was just closed. */
export default function AddTopicPage({ chosen }: { chosen: readonly RecommendedListModel[] }) {
  const route = useRoute();
  // Starts from the caller's choice. The state replaces its array instead of changing it, so the
  // caller's list stays as it was if the page is just closed.
  const state = useModel(() => new AddTopicState(chosen));
  // With one topic chosen, 3 - 1 = 2 more are offered. At 0 the text says that the limit is
  // reached.
  const left = MOST_TOPICS - state.chosen.length;
  // The check for an empty choice stands here, too, beside `isReady` on the bar, so an empty list
  // is never handed back as a result. Tracking comes before closing.
  const submit = () => {
    if (!state.chosen.length) return showToastWidget('请至少添加一个话题');
    state.trackDone();
    route.close(state.chosen);
  };
  // The scroll view lets its rows handle taps while the keyboard is open; otherwise the first tap
  // would just close the keyboard. Recommended rows are keyed by code and name together, so two
  // topics that share one of them still get different keys.
  return (
    <View style={s.page}>
      <WritingBar
        title="添加话题"
        onClose={() => route.close()}
        done="确定"
        isReady={state.chosen.length > 0}
        onDone={submit}
      />
      <View style={s.head}>
        <Txt size={14} color={colors.faint}>
          {left > 0 ? `还可添加 ${left} 个话题` : '添加话题已达上限'}
        </Txt>
        <TopicChips topics={state.chosen} onRemove={state.remove} />
        <View style={s.field}>
          <Icon name="pencil-simple-fill" size={17} color={colors.faint} />
          <Input
            value={state.text}
            onChangeText={state.setText}
            limit={LONGEST_NAME}
            placeholder="请输入你想添加的话题，最多15个字"
            returnKeyType="search"
            style={s.input}
          />
          {!!state.text && (
            <Tap role="button" aria-label="清空" onPress={() => state.setText('')} style={s.clear}>
              <Icon name="x-bold" size={13} color={colors.faint} />
            </Tap>
          )}
        </View>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={s.list}>
        {state.text ? (
          <Tap role="button" onPress={() => void state.creating.run()} style={s.row}>
            <Txt size={16} color={colors.ink} lines={1} style={s.name}>
              {`# ${state.text}`}
            </Txt>
            <ActWords act={state.creating} color={colors.accent}>
              <Txt size={14} weight={500} color={colors.accent}>
                创建话题
              </Txt>
            </ActWords>
          </Tap>
        ) : (
          <>
            <Txt size={16} weight={600} color={colors.ink} style={s.title}>
              推荐话题
            </Txt>
            {state.recommended.map((topic) => (
              <Tap key={`${topic.code} ${topic.name}`} role="button" onPress={() => state.choose(topic)} style={s.row}>
                <Txt size={16} color={colors.ink} lines={1} style={s.name}>
                  {`# ${topic.name}`}
                </Txt>
              </Tap>
            ))}
          </>
        )}
      </ScrollView>
    </View>
  );
}

/**
 * The clear button fills the field's height of 44 and is 40 wide, which gives its small icon of 13
 * a larger area to tap.
 */
const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { gap: 12, paddingHorizontal: 16, paddingTop: 6 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 44,
    paddingLeft: 14,
    borderRadius: 22,
    backgroundColor: colors.ground,
  },
  input: { flex: 1, height: 44 },
  clear: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  list: { paddingTop: 8, paddingBottom: 40 },
  title: { paddingHorizontal: 16, paddingVertical: 12 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 50,
    marginHorizontal: 16,
    borderBottomWidth: 0.5,
    borderBottomColor: colors.line,
  },
  name: { flex: 1 },
});
