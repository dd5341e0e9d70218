import { type Ref, useState } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';
import { screen, w } from '#/base/screen';

interface StripProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/** A row that scrolls sideways. `nestedScrollEnabled`: on Android, pages around it would take its swipes. */
export const Strip = (props: StripProps) => (
  <ScrollView horizontal nestedScrollEnabled showsHorizontalScrollIndicator={false} {...props} />
);

/**
 * For statistics of what was seen: how many views have come into sight in a strip as wide as the screen. Each is `width`
 * design units wide; `watch` are properties of the strip.
 */
export function useSeenInStrip(width: number) {
  /** How far the strip has been scrolled, in points. */
  const [furthest, setFurthest] = useState(0);
  const watch: ScrollViewProps = {
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent: { contentOffset } }) => setFurthest(Math.max(furthest, contentOffset.x)),
  };
  return { seen: Math.ceil((furthest + screen.width) / w(width)), watch };
}
