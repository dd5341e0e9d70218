import { useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { Topic, Topics } from './topics';

const ROWS = 4;
/** The wall stops sliding this far before its end. The rest is reached by scrolling. */
const REST = 150;
/** In milliseconds. */
const STARTS_AFTER = 800;

/** All topics, in rows that slide by. */
export function TopicWall({ topics }: { topics: Topics }) {
  const [length, setLength] = useState(0);
  const [width, setWidth] = useState(0);
  const left = useSliding(Math.max(0, length - width - w(REST)), topics.all.length);
  return (
    <View style={s.wall}>
      <Strip onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} onContentSizeChange={setLength}>
        <Animated.View style={[s.rows, { transform: [{ translateX: left }] }]}>
          {rowsOf(topics.all).map((row) => (
            <View key={row[0]?.id} style={s.row}>
              {row.map((topic) => {
                const isChosen = topic === topics.chosen;
                return (
                  <Tap
                    key={topic.id}
                    role="button"
                    aria-selected={isChosen}
                    hitSlop={3}
                    onPress={() => topics.choose(topic)}
                    style={[s.topic, isChosen && s.chosen]}
                  >
                    <Txt size={14} color={isChosen ? colors.white : colors.pale}>
                      {topic.topic}
                    </Txt>
                  </Tap>
                );
              })}
            </View>
          ))}
        </Animated.View>
      </Strip>
    </View>
  );
}

/** Puts each topic into the row that is the shortest so far. */
function rowsOf(topics: readonly Topic[]): Topic[][] {
  const rows = Array.from({ length: ROWS }, () => ({ topics: [] as Topic[], length: 0 }));
  for (const topic of topics) {
    const row = rows.reduce((shortest, one) => (one.length < shortest.length ? one : shortest));
    row.topics.push(topic);
    row.length += topic.topic.length + 3;
  }
  return rows.map((row) => row.topics).filter((row) => row.length > 0);
}

/** Slides by `distance` within `seconds`, then starts over. */
function useSliding(distance: number, seconds: number) {
  const [left] = useState(() => new Animated.Value(0));
  const isShown = useShown();
  useEffect(() => {
    if (!distance || !isShown) return;
    const slide = Animated.timing(left, {
      toValue: -distance,
      duration: seconds * 1000,
      easing: Easing.linear,
      isInteraction: false,
      useNativeDriver: nativeDriver,
    });
    const sliding = Animated.loop(slide);
    const timer = setTimeout(() => sliding.start(), STARTS_AFTER);
    return () => {
      clearTimeout(timer);
      sliding.stop();
    };
  }, [distance, seconds, isShown, left]);
  return left;
}

const s = sheet({
  wall: { position: 'absolute', left: 0, top: 146, height: 176, width: 375 },
  rows: { paddingHorizontal: 16, gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  topic: {
    height: 36,
    paddingHorizontal: 16,
    borderRadius: 18,
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  chosen: { backgroundColor: colors.accent },
});
