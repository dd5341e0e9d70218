import type { ScrollViewProps, ViewStyle } from 'react-native';

/** Makes a scroll view rest on one of its items: props for it, and the style of each item. */
interface Snap {
  scroller: Pick<
    ScrollViewProps,
    'pagingEnabled' | 'scrollEnabled' | 'scrollsChildToFocus' | 'snapToInterval' | 'style'
  >;
  item?: ViewStyle;
}

/** Is told what a finger does to pages that may move by themselves, too. */
export interface Hand {
  touches(): void;
  moves(): void;
}
/** Whether they may. */
export const strays = false;

/** One at a time; a locked one moves only by code. A field that gets the focus moves none. */
export const snapToPages = (_vertical: boolean, locked: boolean, _hand?: Hand): Snap => ({
  scroller: { pagingEnabled: true, scrollEnabled: !locked, scrollsChildToFocus: false },
});

/** Any number of rows at once. */
export const snapToRows = (height: number): Snap => ({ scroller: { snapToInterval: height } });
