import { useEffect, useRef, useState } from 'react';
import { Animated, View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { TopicInfo } from '#/model/topic';
import { TopicPicture } from './topic_picture';

/** All topics in a row. A tap on one opens its page. */
export function TopicWrapWidget() {
  const [topics, setTopics] = useState<readonly TopicInfo[]>([]);
  const scrolled = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    void dynamicAction.doGetTopicsInfoMap().then((found) => setTopics([...found.values()]));
  }, []);
  return (
    <View style={s.strip}>
      <Strip
        scrollEventThrottle={16}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
          scrolled.setValue(contentOffset.x / Math.max(1, contentSize.width - layoutMeasurement.width))
        }
        contentContainerStyle={s.cards}
        style={s.row}
      >
        {topics.map((topic) => (
          <Tap
            key={topic.id}
            sinks
            guard
            role="link"
            onPress={() => void nav.push('/dynamics/topic_detail', { topic_info: topic })}
          >
            <TopicPicture topic={topic} size={120}>
              <View style={s.name}>
                <Txt size={14} color={colors.ink} lines={1}>{`#${topic.name}`}</Txt>
              </View>
            </TopicPicture>
          </Tap>
        ))}
      </Strip>
      {topics.length > 0 && <ProcessPercent count={topics.length} at={scrolled} />}
    </View>
  );
}

const TRACK = 50;

/** Shows how far the row is scrolled. */
function ProcessPercent({ count, at }: { count: number; at: Animated.Value }) {
  const width = TRACK / count;
  const translateX = at.interpolate({
    inputRange: [0, 1],
    outputRange: [0, w(TRACK - width)],
    extrapolate: 'clamp',
  });
  return (
    <View style={s.track}>
      <Animated.View style={[s.thumb, { width: w(width), transform: [{ translateX }] }]} />
    </View>
  );
}

const s = sheet({
  strip: { height: 157, alignItems: 'center', gap: 10, paddingTop: 10 },
  row: { width: 375, height: 120, flexGrow: 0 },
  cards: { gap: 10, paddingHorizontal: 16 },
  name: {
    position: 'absolute',
    left: 5,
    bottom: 5,
    maxWidth: 110,
    height: 22,
    paddingHorizontal: 8,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  track: { width: TRACK, height: 2, borderRadius: 1, overflow: 'hidden', backgroundColor: colors.line },
  thumb: { height: 2, borderRadius: 1, backgroundColor: colors.muted },
});
