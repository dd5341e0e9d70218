import type { ComponentProps } from 'react';
import { ScrollView } from 'react-native';

/** Browsers scroll the focused field above the keyboard themselves. */
export const FormScroll = (props: ComponentProps<typeof ScrollView>) => (
  <ScrollView keyboardShouldPersistTaps="handled" {...props} />
);
