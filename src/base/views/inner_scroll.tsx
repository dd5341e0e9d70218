import type { ViewProps } from 'react-native';

/** Around a scroll view in pages that turn the same way: at its end, a swipe turns the pages. */
export const InnerScroll = ({ children }: ViewProps) => children;
