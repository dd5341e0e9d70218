import { Children, type ReactNode, useEffect, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { filling } from '#/base/views/filling';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { useRest } from '#/base/views/use_rest';

interface CarouselProps {
  children: ReactNode;
  /** Turns by itself after this time while it is visible and not touched. */
  everyMs?: number;
  loop?: boolean;
  start?: number;
  /** Turns only by itself: fingers scroll what is around it. */
  vertical?: boolean;
  dots?: boolean;
  onPage?: (page: number) => void;
  style?: StyleProp<ViewStyle>;
}

export function Carousel({ children, everyMs, loop = false, start = 0, vertical, dots, onPage, style }: CarouselProps) {
  const shown = useShown();
  const view = useRef<PagesHandle>(null);
  // In a loop, place 0 belongs to a copy. A single page has none, but others may join it: until then `Pages` shows the
  // last page there is for place 1.
  const [place, setPlace] = useState(loop ? start + 1 : start);
  const [held, setHeld] = useState(false);

  const pages = Children.toArray(children);
  const count = pages.length;
  // In a loop a copy of the last page stands before the first, and one of the first after the last.
  const turns = loop && count > 1;
  const isAtRest = useRest();
  const copyOf = (index: number) => (isAtRest ? pages[index] : null);
  const places = turns ? [copyOf(count - 1), ...pages, copyOf(0)] : pages;
  const pageAt = (at: number) => (turns ? (at - 1 + count) % count : at);
  const page = pageAt(place);

  useEffect(() => {
    if (!everyMs || !shown || held || count < 2) return;
    const timer = setInterval(() => view.current?.slideTo((place + 1) % places.length), everyMs);
    return () => clearInterval(timer);
  }, [everyMs, shown, held, count, place, places.length]);

  /** From the copy of a page to the page itself. */
  const leaveCopy = (at: number) => {
    if (turns && at !== pageAt(at) + 1) view.current?.jumpTo(pageAt(at) + 1);
  };

  return (
    <View
      style={filling(style)}
      onTouchStart={() => {
        leaveCopy(place);
        setHeld(true);
      }}
      onTouchEnd={() => setHeld(false)}
      onTouchCancel={() => setHeld(false)}
    >
      <Pages
        ref={view}
        start={place}
        vertical={vertical}
        locked={vertical || count < 2}
        onPage={(at) => {
          setPlace(at);
          if (pageAt(at) !== page) onPage?.(pageAt(at));
        }}
        onRest={(at) => held || leaveCopy(at)}
        eager
      >
        {places.map((content, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two places show the same page
          <View key={at} style={s.whole}>
            {content}
          </View>
        ))}
      </Pages>
      {dots && count > 1 && (
        <View style={s.dots}>
          {pages.map((_, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: dots have no other name
            <View key={at} style={[s.dot, at === page && s.current]} />
          ))}
        </View>
      )}
    </View>
  );
}

const s = sheet({
  whole: { flex: 1 },
  dots: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 8,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 4,
    pointerEvents: 'none',
  },
  dot: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: colors.dim },
  current: { width: 12, backgroundColor: colors.card },
});
