import type { ViewProps } from 'react-native';

/** Holds one scroll view within pages that turn the same way. They get the finger that finds its end. */
export const InnerScroll = ({ children }: ViewProps) => children;
