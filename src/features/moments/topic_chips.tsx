import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { RecommendedListModel } from '#/model/topic';

interface TopicChipsProps {
  topics: readonly RecommendedListModel[];
  onRemove: (topic: RecommendedListModel) => void;
}

/** The topics chosen for a moment. */
export function TopicChips({ topics, onRemove }: TopicChipsProps) {
  if (!topics.length) return null;
  return (
    <View style={s.chips}>
      {topics.map((topic) => (
        <View key={`${topic.code} ${topic.name}`} style={s.chip}>
          <Txt size={14} weight={500} color={colors.accent} lines={1} style={s.name}>
            {`# ${topic.name}`}
          </Txt>
          <Tap
            role="button"
            aria-label={`去掉${topic.name}`}
            hitSlop={8}
            onPress={() => onRemove(topic)}
            style={s.remove}
          >
            <Icon name="x-bold" size={11} color={colors.accent} />
          </Tap>
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 32,
    maxWidth: 335,
    paddingLeft: 12,
    borderRadius: 16,
    backgroundColor: colors.blush,
  },
  name: { flexShrink: 1 },
  remove: { width: 30, height: 32, alignItems: 'center', justifyContent: 'center' },
});
