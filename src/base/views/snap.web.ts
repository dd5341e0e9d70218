import type { ViewStyle } from 'react-native';

const style = (css: Record<string, string>) => css as ViewStyle;

export const snapToPages = (vertical: boolean, locked: boolean) => ({
  scroller: {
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
