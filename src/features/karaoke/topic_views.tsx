import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatViewProps } from './in_karaoke';

/** What the room talks about. Its managers change it with a tap. */
export function TopicWidget({ chat }: ChatViewProps) {
  useRedraw(chat);
  const { topic = '' } = chat.topic ?? chat.roomInfo; // the list of rooms has told it already
  return (
    <Tap
      role="button"
      aria-label={`话题：${topic}`}
      onPress={() => chat.topics.handleSetTopicSelectWrapStatus(true)}
      style={s.pill}
    >
      <Img src="images/chat_room_topic_icon.png" width={16} height={16} style={s.clear} />
      <Txt size={12} color={colors.white} lines={1} style={s.topic}>
        {topic}
      </Txt>
    </Tap>
  );
}

/** Hangs below the pill and proposes another topic. */
export function TopicSelectWidget({ chat }: ChatViewProps) {
  const { topics } = chat;
  useRedraw(topics);
  if (!topics.showTopicSelectWrap) return null;
  return (
    <View>
      <View style={s.tip} />
      <View style={s.bubble}>
        <Txt size={14} weight={500} color={colors.ink} style={s.proposal}>
          {topics.selectedTopic?.topic ?? chat.topic?.topic}
        </Txt>
        <Tap role="button" aria-label="换一个话题" hitSlop={8} onPress={topics.handleGetRandomTopic}>
          <Img src="images/chat_room_topic_random.png" width={28} height={28} style={s.clear} />
        </Tap>
      </View>
    </View>
  );
}

/** Of the pill and the gap above it, in design units. */
export const TOPIC_HEIGHT = 34;
const s = sheet({
  pill: {
    alignSelf: 'flex-start',
    height: 26,
    marginTop: TOPIC_HEIGHT - 26,
    maxWidth: 300,
    marginLeft: 10,
    paddingLeft: 7,
    paddingRight: 11,
    gap: 4,
    borderRadius: 13,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.shade,
  },
  topic: { flexShrink: 1 },
  tip: {
    marginLeft: 26,
    width: 0,
    borderLeftWidth: 6,
    borderRightWidth: 6,
    borderBottomWidth: 7,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderBottomColor: colors.white,
  },
  bubble: {
    maxWidth: 300,
    paddingVertical: 11,
    paddingLeft: 16,
    paddingRight: 10,
    gap: 10,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  proposal: { flexShrink: 1 },
  clear: { backgroundColor: 'transparent' },
});
