import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface StripProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/** What lies side by side and may go on beyond the edge. On Android, pages around it would take each swipe from it. */
export const Strip = (props: StripProps) => (
  <ScrollView horizontal nestedScrollEnabled showsHorizontalScrollIndicator={false} {...props} />
);
