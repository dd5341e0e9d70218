import type { ScrollViewProps, ViewStyle } from 'react-native';

/** Makes a scroll view rest on one of its items: props for it, and the style of each item. */
interface Snap {
  scroller: Pick<ScrollViewProps, 'pagingEnabled' | 'scrollEnabled' | 'snapToInterval' | 'style'>;
  item?: ViewStyle;
}

/** One at a time; a locked one moves only by code. */
export const snapToPages = (_vertical: boolean, locked: boolean): Snap => ({
  scroller: { pagingEnabled: true, scrollEnabled: !locked },
});

/** Any number of rows at once. */
export const snapToRows = (height: number): Snap => ({ scroller: { snapToInterval: height } });
