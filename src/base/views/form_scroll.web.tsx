import type { ComponentProps } from 'react';
import { ScrollView } from 'react-native';

/** Browsers bring the field that somebody writes in above the keyboard themselves. */
export const FormScroll = (props: ComponentProps<typeof ScrollView>) => (
  <ScrollView keyboardShouldPersistTaps="handled" {...props} />
);
