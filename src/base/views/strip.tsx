import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface StripProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/** A row that scrolls sideways. `nestedScrollEnabled`: on Android, pages around it would take its swipes. */
export const Strip = (props: StripProps) => (
  <ScrollView horizontal nestedScrollEnabled showsHorizontalScrollIndicator={false} {...props} />
);
