import { ScrollView, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { Icon, type IconName } from '#/base/views/icon';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { ImEmojiWrap } from '#/components/emoji/im_emoji_wrap';
import { PhotoTiles } from '#/components/photo_tiles';
import { DynamicEditLoading } from '#/features/moments/edit_loading';
import { EmojiKey } from '#/features/moments/emoji_key';
import { TopicChips } from '#/features/moments/topic_chips';
import { WritingBar } from '#/features/moments/writing_bar';
import { getCity } from '#/utils/user_texts';
import { type PublishPageProps, PublishState } from './publish_state';

/** Writes a moment. The result has `taskValue` if posting it has fulfilled a task. */
export default function PublishActionPage(props: PublishPageProps) {
  const route = useRoute();
  const state = useModel(() => new PublishState(props, route));
  useRedraw(state.publishing);
  useRedraw(state.choice);
  const keyboard = useKeyboardHeight();
  const hasEmojis = state.panel === 'emoji';
  const isBusy = state.publishing.isUnderWay();
  return (
    <View style={s.page}>
      <WritingBar
        title="发布动态"
        onClose={() => void state.leave()}
        done="发布"
        isReady={state.isReady}
        onDone={state.isReady ? state.publish : undefined}
      />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={s.content}>
        <GrowingInput
          ref={state.input}
          value={state.text}
          onChangeText={state.setText}
          lineHeight={25}
          least={4}
          size={18}
          onFocus={state.focused}
          onBlur={state.blurred}
          placeholder="分享你的新鲜事吧！"
        />
        <PhotoTiles choice={state.choice} size={110} onAdd={state.addPhotos} />
        <Line icon="hash-bold" title="添加话题" onPress={state.addTopics} />
        <TopicChips topics={state.topics} onRemove={state.removeTopic} />
        {state.location ? (
          <View style={s.line}>
            <Icon name="map-pin-fill" size={19} color={colors.accent} />
            <Txt size={16} color={colors.ink} style={s.grow}>
              你的位置
            </Txt>
            <Txt size={14} color={colors.muted} lines={1}>
              {getCity(state.location)}
            </Txt>
            <Tap role="button" aria-label="去掉位置" onPress={() => state.setLocation('')} style={s.remove}>
              <Icon name="x-bold" size={13} color={colors.faint} />
            </Tap>
          </View>
        ) : (
          <Line icon="map-pin-fill" title="添加位置" act={state.locating} onPress={() => void state.locating.run()} />
        )}
      </ScrollView>
      <View style={[s.tools, { paddingBottom: hasEmojis ? 0 : Math.max(keyboard, screen.bottom) + w(4) }]}>
        <Tap role="button" aria-label="照片" onPress={state.addPhotos} style={s.tool}>
          <Icon name="image-bold" size={26} color={colors.ink} />
        </Tap>
        <EmojiKey writing={state} onPress={state.switchKeyboard} />
      </View>
      {hasEmojis && <ImEmojiWrap writing={state} />}
      {isBusy && <DynamicEditLoading />}
    </View>
  );
}

interface LineProps extends Acting {
  icon: IconName;
  title: string;
  onPress: () => void;
}

const Line = ({ icon, title, act, onPress }: LineProps) => (
  <Tap role="button" onPress={onPress} style={s.line}>
    <Icon name={icon} size={19} color={colors.muted} />
    <Txt size={16} color={colors.ink} style={s.grow}>
      {title}
    </Txt>
    <ActWords act={act} color={colors.faint}>
      <Icon name="caret-right-bold" size={14} color={colors.faint} />
    </ActWords>
  </Tap>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  content: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 30, gap: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 44 },
  grow: { flex: 1 },
  remove: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center', marginRight: -12 },
  tools: {
    flexDirection: 'row',
    paddingHorizontal: 8,
    paddingTop: 4,
    borderTopWidth: 0.5,
    borderTopColor: colors.line,
  },
  tool: { width: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
});
