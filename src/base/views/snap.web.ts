import type { ViewStyle } from 'react-native';
import type { Hand } from './snap';

const style = (css: Record<string, string>) => css as ViewStyle;

/** Browsers scroll a focused field into view. */
export const strays = true;

export const snapToPages = (vertical: boolean, locked: boolean, hand?: Hand) => ({
  scroller: {
    onPointerDown: hand?.touches,
    onTouchMove: hand?.moves,
    onPointerMove: ({ buttons }: { buttons: number }) => buttons && hand?.moves(), // a mouse drags, too
    onWheel: hand?.moves,
    style: style({
      scrollSnapType: vertical ? 'y mandatory' : 'x mandatory',
      [vertical ? 'overflowY' : 'overflowX']: locked ? 'hidden' : 'auto',
    }),
  },
  item: style({ scrollSnapAlign: 'start', scrollSnapStop: 'always' }),
});

export const snapToRows = (_height: number) => ({
  scroller: { style: style({ scrollSnapType: 'y mandatory', overscrollBehavior: 'contain' }) },
  item: style({ scrollSnapAlign: 'center' }),
});
