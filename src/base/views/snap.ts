import type { ScrollViewProps, ViewStyle } from 'react-native';

/** Props that make a scroll view rest on one of its items, and the style of each item. */
interface Snap {
  scroller: Pick<
    ScrollViewProps,
    'pagingEnabled' | 'scrollEnabled' | 'scrollsChildToFocus' | 'snapToInterval' | 'style'
  >;
  item?: ViewStyle;
}

/** Hears of touches and moves, which tell a user's scroll from one by the browser. */
export interface Hand {
  touches(): void;
  moves(): void;
}

/** Whether the system may scroll the pages by itself, as browsers do to show a focused field. */
export const strays = false;

/** Turns one page at a time; locked ones are only turned by code. A focused field doesn't turn them. */
export const snapToPages = (_vertical: boolean, locked: boolean, _hand?: Hand): Snap => ({
  scroller: { pagingEnabled: true, scrollEnabled: !locked, scrollsChildToFocus: false },
});

/** Passes any number of rows at once. */
export const snapToRows = (height: number): Snap => ({ scroller: { snapToInterval: height } });
